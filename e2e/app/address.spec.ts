/*
 * Checks that addresses, titles and the browser's history agree with the screen in front. The
 * first tests run at two sizes, with the navigation found as tabs on a phone and as links in a
 * wide window. The others cover screens opened straight from an address, jumps of several steps,
 * links that carry a token, and screens that can't be left. Most steps wait for a heading before
 * the next move, because a move through the history can end before its screen is drawn.
 */
import type { Page } from '@playwright/test';
import { enableAppLock, expectWelcome, setVisibility, submitSignIn } from '../auth/auth.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Exact, since a name given as a string would otherwise match any link that contains it.
 */
const link = (page: Page, name: string) => page.getByRole('link', { name, exact: true });

/** Every address that the browser's tab remembers, those behind and ahead included. */
async function readHistory(page: Page) {
  // A page's own script can't read the addresses in its history, so they are asked for over the
  // DevTools protocol, which only Chromium offers. `history.state` is that of the current entry
  // alone.
  const session = await page.context().newCDPSession(page);
  const { entries } = await session.send('Page.getNavigationHistory');
  const states = await page.evaluate(() => JSON.stringify(history.state));
  return [...entries.map(({ url, title }) => `${url} ${title}`), states].join('\n');
}

for (const [width, viewport, find] of [
  ['a phone', PHONE, tab],
  ['a wide window', TABLET, link],
] as const) {
  test.describe(`on ${width}`, () => {
    test.use({ viewport });

    test('every tab has an address and a title, and survives a reload', async ({ app, page }) => {
      await app.open();
      // The address follows from the name: "Accounts" has to be at /accounts, and has to open
      // there again after the reload.
      for (const name of ['Accounts', 'Transactions', 'Dashboard']) {
        await find(page, name).click();
        await expect(page).toHaveURL(`/${name.toLowerCase()}`);
        await page.reload();
        await expect(heading(page, name)).toBeVisible();
        await expect(page).toHaveTitle(`${name} · Quorvan`);
      }
    });

    test('Back and Forward go where they go on any site', async ({ app, page }) => {
      // An entry from before the app opened. The last step back must reach it, which it wouldn't
      // if the app had added entries of its own in between.
      await page.goto('/mailbox');
      await app.open('/accounts');
      await button(page, /^Joint Checking/).click();
      await expect(heading(page, 'Joint Checking')).toBeVisible();
      // Its name is the household's own.
      await expect(page).toHaveTitle('Accounts · Quorvan');
      await find(page, 'Transactions').click();
      await button(page, /^Add/).click();
      await expect(field(page, 'Amount')).toBeFocused();

      // Twice at once: out of the form, and back to the account.
      await page.evaluate(() => {
        // Both calls are made in one go, so the second doesn't wait for the app to deal with the
        // first, as it would with two calls of `goBack`.
        history.back();
        history.back();
      });
      await expect(heading(page, 'Joint Checking')).toBeVisible();
      // The entries are now mailbox, Accounts, Joint Checking and Transactions, and the page
      // stands at the third. The moves go to the second, third, fourth, third and second, which
      // leaves the mailbox one step behind.
      for (const [move, title] of [
        ['goBack', 'Accounts'],
        ['goForward', 'Joint Checking'],
        ['goForward', 'Transactions'],
        ['goBack', 'Joint Checking'],
        ['goBack', 'Accounts'],
      ] as const) {
        await page[move]();
        await expect(heading(page, title)).toBeVisible();
      }
      await page.goBack();
      await expect(page).toHaveURL('/mailbox');
    });
  });
}

test('an address opens its screen where it belongs, and the sidebar marks that', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open('/scanned-receipts');
  await expect(link(page, 'Receipts')).toHaveAttribute('aria-current', 'page');

  await page.goto('/settings/tags');
  await expect(button(page, 'Settings')).toHaveAttribute('aria-current', 'page');
  await expect(link(page, 'Dashboard')).not.toHaveAttribute('aria-current');
  // The entry before this one is the receipts, but the screen's own button has to lead up to the
  // settings that the page belongs to.
  await button(page, 'Back').click();
  await expect(heading(page, 'Settings')).toBeVisible();
  await expect(page).toHaveURL('/settings');
  await page.reload();
  await expect(heading(page, 'Settings')).toBeVisible();
  // The second one has no address of its own.
  for (const name of ['Members', 'Security']) {
    await button(page, name).click();
    await expect(heading(page, name)).toBeVisible();
    // Ends at the settings again, where the button for the next name is.
    for (const [move, title] of [
      ['goBack', 'Settings'],
      ['goForward', name],
      ['goBack', 'Settings'],
    ] as const) {
      await page[move]();
      await expect(heading(page, title)).toBeVisible();
    }
  }

  await page.goto('/recurring/bill-sync');
  await expect(heading(page, 'Bill sync')).toBeVisible();
  await expect(link(page, 'Recurring')).toHaveAttribute('aria-current', 'page');
  await button(page, 'Back').click();
  await expect(heading(page, 'Recurring')).toBeVisible();
});

test('a jump ahead to a page of the settings leaves their list one step behind it', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open();
  await button(page, 'Settings').click();
  await button(page, 'Members').click();
  await expect(heading(page, 'Members')).toBeVisible();
  // The entries are Dashboard, Settings and Members. Going back by two and ahead by two passes
  // over Settings both times, and the single steps after that show that it is still between the
  // others.
  for (const [steps, title] of [
    [-2, 'Dashboard'],
    [2, 'Members'],
    [-1, 'Settings'],
    [-1, 'Dashboard'],
  ] as const) {
    await page.evaluate((by) => history.go(by), steps);
    await expect(heading(page, title)).toBeVisible();
  }
});

test('the assistant’s X leads back to what was open beside the sidebar', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open('/accounts');
  await button(page, /^Joint Checking/).click();
  await expect(heading(page, 'Joint Checking')).toBeVisible();
  await link(page, 'AI Assistant').click();
  await expect(page).toHaveURL('/assistant');
  // The account has to come back, and not just the list of accounts that it was opened from.
  await button(page, 'Close').click();
  await expect(heading(page, 'Joint Checking')).toBeVisible();
});

test('a sidebar item is a link, which a click with Ctrl opens in a new tab', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open();
  await expect(link(page, 'Accounts')).toHaveAttribute('href', '/accounts');
  // The wait for the new tab starts along with the click, as a tab that opened before anybody
  // listened would be missed.
  await Promise.all([
    page.context().waitForEvent('page'),
    link(page, 'Accounts').click({ modifiers: ['ControlOrMeta'] }),
  ]);
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('a link leads there after the sign-in, and no token stays in the address or the history', async ({
  page,
  household,
  allowConsoleError,
}) => {
  allowConsoleError(/status of (400|404)/);
  // The path and the query both contain "secret", as does the next link, so a single search of the
  // history at the end covers them all.
  await page.goto('/password/reset/secret-token?also=secret-query');
  await expect(heading(page, 'Reset Password')).toBeVisible();
  await expect(page).toHaveURL('/');
  await page.goto('/links/accounts?token=secret-token');
  await expectWelcome(page);
  await expect(page).toHaveURL('/accounts');
  // After a reload, only what the browser has kept can still say where the sign-in should lead.
  await page.reload();

  await button(page, 'Sign in').first().click();
  await submitSignIn(page, household);
  await expect(heading(page, 'Accounts')).toBeVisible();
  await expect(page).toHaveURL('/accounts');
  expect(await readHistory(page)).not.toContain('secret');
});

test('Back and Forward get past neither the lock nor a screen that forbids leaving', async ({
  app,
  page,
  controls,
}) => {
  await app.open();
  await enableAppLock(page);
  await button(page, 'Pass').click();
  await tab(page, 'Accounts').click();
  await tab(page, 'Transactions').click();
  // Leaving the page and coming back to it is what brings up the lock here.
  await setVisibility(page, 'hidden');
  await setVisibility(page, 'visible');
  await expect(heading(page, 'Quorvan is locked')).toBeVisible();
  await expect(page).toHaveTitle('Quorvan');
  await page.evaluate(() => history.back());
  // Nothing is meant to change, so there is nothing to wait for. Checked at once, the address
  // would be right even if the step back were still to come.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL('/transactions');
  await expect(page.getByRole('tab')).toHaveCount(0);
  await page.reload();
  await expect(heading(page, 'Quorvan is locked')).toBeVisible();
  // By default, a role finds only what is exposed to assistive technology. Hidden elements are
  // included here, so after a reload the tabs may not even be in the document behind the lock.
  await expect(page.getByRole('tab', { includeHidden: true })).toHaveCount(0);
  await button(page, 'Pass').click();
  await expect(heading(page, 'Transactions')).toBeVisible();

  await controls.setFlag('force-version-update', 'on');
  await expect(heading(page, 'App update required')).toBeVisible();
  await page.evaluate(() => history.back());
  // A longer jump is tried as well, since holding off a single step doesn't show that two are held
  // off.
  await page.evaluate(() => history.go(-2));
  await page.waitForTimeout(500);
  await expect(heading(page, 'App update required')).toBeVisible();
});
