/*
 * Checks privacy mode, also shown as Demo Mode: which screens mask their amounts, which are
 * refused, and how the mode holds through crashes, updates and several windows. Most tests start
 * through `openInPrivacyMode`, which seeds the stored state and then loads a path. The tests with
 * two windows switch the mode on by its own screen instead, because they are about windows that
 * share one storage.
 */
import type { Page } from '@playwright/test';
import { crashDashboard } from '../dashboard/dashboard.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

/** Launches the app with privacy mode stored as on, as switching it on does. */
async function openInPrivacyMode(page: Page, app: App, path: string) {
  // The first launch lets the app write its own stored state, which the script below then changes
  // rather than replaces.
  await app.open();
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();
  await page.addInitScript(() => {
    // The script runs on every later load of this page. The mark in session storage outlives
    // reloads, so the mode is seeded once and a later change made by the app isn't undone.
    if (sessionStorage.getItem('privacySeeded')) return;
    sessionStorage.setItem('privacySeeded', 'true');
    const record = JSON.parse(localStorage.getItem('persist:root') ?? '{}') as Record<string, string>;
    // Each part of the stored record is itself a JSON string, so this value is stringified here
    // and again with the whole record.
    record.persistentUi = JSON.stringify({ isPrivacyMode: true });
    localStorage.setItem('persist:root', JSON.stringify(record));
  });
  await page.goto(path);
}

/** Every screen that privacy mode opens by an address. */
const PATHS = [
  '/dashboard',
  '/accounts',
  '/transactions',
  '/reports',
  '/budget',
  '/recurring',
  '/goals',
  '/investments',
];

test('privacy mode leaves no amount on the screens that it opens, for eyes or screen readers', async ({
  app,
  page,
}) => {
  const body = page.locator('body');
  const expectMasked = async () => {
    // A masked amount must show first, otherwise an empty screen that is still loading would pass
    // the check below.
    await expect(page.getByText('$****').filter({ visible: true }).first()).toBeVisible();
    await page.waitForLoadState('networkidle');
    // The visible text stands for eyes and the accessibility snapshot for screen readers. The
    // pattern takes the whole line around a dollar sign with a digit, so a failure shows where the
    // amount is; "$****" doesn't match.
    expect(`${await body.innerText()}\n${await body.ariaSnapshot()}`.match(/.*\$\d.*/g)).toBeNull();
  };
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  const groceries = categories.find(({ name }) => name === 'Groceries');
  await openInPrivacyMode(page, app, `/categories/${groceries?.id}`);
  await expectMasked();
  for (const path of PATHS) {
    await test.step(path, async () => {
      await page.goto(path);
      await expectMasked();
    });
  }
  await page.goto('/accounts');
  await page.getByRole('button', { name: /^Joint Checking/ }).click();
  await expect(page.getByRole('heading', { name: 'Joint Checking' })).toBeVisible();
  await expectMasked();
});

test('a link or a way back to a screen that cannot mask is refused, and the alert leads out of privacy mode', async ({
  app,
  page,
}) => {
  await openInPrivacyMode(page, app, '/settings/tags');
  const alert = page.getByRole('alertdialog', { name: 'Action Unavailable' });
  await expect(alert).toBeVisible();
  // An open alert can hide what is behind it from role queries, so hidden headings are included to
  // prove that the screen wasn't drawn at all.
  await expect(page.getByRole('heading', { name: 'Tags', includeHidden: true })).toHaveCount(0);

  // As if it had been open before.
  await alert.getByRole('button', { name: 'Back' }).click();
  await page.evaluate(() => {
    // Puts the tags behind the accounts in the history without loading either. After the reload,
    // going back asks for a screen that can't mask, and the address has to return to the accounts.
    history.replaceState({ entry: 0 }, '', '/settings/tags');
    history.pushState({ entry: 1 }, '', '/accounts');
  });
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Accounts' })).toBeVisible();
  await page.evaluate(() => history.back());
  await expect(alert).toBeVisible();
  await expect(page).toHaveURL('/accounts');

  await alert.getByRole('button', { name: 'Exit Demo' }).click();
  await expect(page.getByText(/\$\d/).first()).toBeVisible();
});

test('the demo button keeps clear of the selection bar', async ({ app, page }) => {
  await openInPrivacyMode(page, app, '/transactions');
  await button(page, 'Select').click();
  const text = page.getByText('Select transactions');
  await expect(text).toBeInViewport({ ratio: 1 });

  await expect(async () => {
    // A missing box gives NaN, and no number is greater than NaN, so the check fails and is tried
    // again. Since y grows downwards, the button's top must lie below the text's bottom edge.
    const { y = NaN, height = NaN } = (await text.boundingBox()) ?? {};
    expect((await button(page, 'Demo mode').boundingBox())?.y).toBeGreaterThan(y + height);
  }).toPass();
});

test('a crash can be reported, and the restart brings the app back', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/TypeError/);
  await openInPrivacyMode(page, app, '/');
  await crashDashboard(page, app);
  await page.getByText('Let us know').click();
  await page.getByRole('textbox', { name: 'What happened?' }).fill('I opened the app.');
  await page.getByRole('button', { name: 'Submit Crash Report' }).click();

  // Takes the page's routes down before the restart, so that the app's requests are no longer
  // intercepted when it loads again.
  await page.unrouteAll();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Restart App' }).click();
  await expect(page.getByText('$****').first()).toBeVisible();
});

test('the forced update does not stop at the gate', async ({ app, page, controls }) => {
  await openInPrivacyMode(page, app, '/');
  // Set while the app is already open, so the update screen has to replace a running one.
  await controls.setFlag('force-version-update', 'on');
  await expect(page.getByRole('heading', { name: 'App update required' })).toBeVisible();
});

test('Demo Mode waits in another window for a form that is being filled in', async ({ app, page }) => {
  await app.open('/settings/tags');
  await button(page, 'Add tag').click();
  await field(page, 'Name').fill('Quince Orchard');
  const other = await page.context().newPage();
  await other.goto('/demo-mode');
  await button(other, 'Turn on').click();
  await expect(button(other, 'Turn off')).toBeVisible();

  // A fixed wait, because the point is that nothing happens: a check made at once would pass
  // before the other window's change could arrive.
  await page.waitForTimeout(1500);
  await expect(field(page, 'Name')).toHaveValue('Quince Orchard');
  await button(page, 'Save').click();
  // The list of tags isn't one of the screens that can mask.
  await expect(page.getByRole('alertdialog', { name: 'Action Unavailable' })).toBeVisible();
  // Saving in the first window must not write its older state over the mode, so the reload reads
  // it from storage again.
  await other.reload();
  await expect(button(other, 'Turn off')).toBeVisible();
});

test('Demo Mode holds in every window, whatever is chosen in another', async ({ app, page }) => {
  await app.open('/budget');
  const other = await page.context().newPage();
  await other.goto('/demo-mode');
  await button(other, 'Turn on').click();
  await expect(button(page, 'Demo mode')).toBeVisible();

  await other.goto('/budget');
  const income = (window: Page) => window.getByRole('radio', { name: 'Income' });
  await expect(income(other)).not.toBeChecked();
  await income(page).click();
  // The choice arrives without a reload, so the windows pass state to each other. The reload after
  // it shows that this exchange didn't switch the mode off in storage.
  await expect(income(other)).toBeChecked();
  await other.reload();
  await expect(button(other, 'Demo mode')).toBeVisible();
});
