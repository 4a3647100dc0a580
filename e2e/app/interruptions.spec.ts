/*
 * Interrupts work that is under way and checks that what was typed, chosen or saved is still
 * there. The interruptions are another window size, the end of the session, a double click and a
 * start without the server. WAYS_BACK holds one function for each way of signing in again, and a
 * loop builds a test around each of them with the same half-filled form.
 */
import type { Browser, Page } from '@playwright/test';
import { answerBotCheck, endSessionInForm, failLogIns } from '../auth/auth.helpers.ts';
import { investmentsOn } from '../investments/investments.helpers.ts';
import { expect, PHONE, TABLET, test, type Fixtures } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

test('a list keeps its search and its filters at another window size, also those that are being chosen', async ({
  app,
  page,
}) => {
  const list = transactionsList(page);
  await app.open('/transactions');
  await list.search.fill('Coffee');
  await list.openFilters();
  await button(page, 'Amounts').click();
  await page.getByRole('radio', { name: 'Debits only' }).click();

  await page.setViewportSize(TABLET);
  // The choice was still open when the window changed. This first press takes it into the filters,
  // where it can be removed again; the second one applies the filters to the list, whose button
  // then counts 1.
  await button(page, 'Apply').click();
  await expect(button(page, 'Remove Debits only')).toBeVisible();
  await button(page, 'Apply').click();
  await expect(button(page, 'Filters, 1')).toBeVisible();

  await page.setViewportSize(PHONE);
  // Waits for the narrow layout, since the checks below could otherwise pass on the wide one.
  await expect(button(page, 'Open menu')).toBeVisible();
  await expect(button(page, 'Filters, 1')).toBeVisible();
  await expect(list.search).toHaveValue('Coffee');
});

test('a form that is being filled in outlasts another window size', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open('/settings/merchants');
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
  await button(page, /^Metro Valley Transit/).click();
  await field(page, 'Name').fill('Quince Orchard');

  await page.setViewportSize(PHONE);
  // This button marks the wide layout, so its absence shows that the change has arrived before the
  // field is read.
  await expect(button(page, 'Settings')).toBeHidden();
  await expect(field(page, 'Name')).toHaveValue('Quince Orchard');
  await button(page, 'Save').click();
  await expect(page.getByRole('tablist', { name: 'Main', includeHidden: true })).toBeAttached();
});

type Scene = Pick<Fixtures, 'app' | 'controls' | 'household'> & { page: Page; browser: Browser };

const signInAgain = async (page: Page, password: string) => {
  await field(page, 'Password').fill(password);
  await button(page, 'Sign in').click();
};

const WAYS_BACK: Record<string, (scene: Scene) => unknown> = {
  async 'by password'({ app, page, household }) {
    // The wrong password comes first, so that the form also has to outlast a failed attempt with
    // its alert.
    await signInAgain(page, 'not-this-one');
    await expect(page.getByRole('alert')).toBeVisible();
    await app.expectAccessible();
    await signInAgain(page, household.password);
  },
  // The right password is sent before the bot check is answered, so the answer has to complete
  // that same attempt.
  async 'by password after many wrong ones'({ page, household }) {
    await failLogIns(page, household.email);
    await signInAgain(page, household.password);
    await answerBotCheck(page);
  },
  'with a provider': ({ page }) => button(page, 'Continue with Apple').click(),
  async 'with a new password'({ page, controls, household, browser }) {
    await button(page, 'Forgot password?').click();
    // The mail is read right after this, so the page has to confirm first that it was sent.
    await expect(page.getByRole('status')).toContainText('sent you an email');
    // `browser.newPage()` opens a context of its own, without the cookies and storage of the page
    // that waits with the form.
    const other = await browser.newPage();
    await other.goto((await controls.mails(household.email))[0]?.link ?? '');
    for (const name of ['New Password', 'Confirm Password']) await field(other, name).fill('quiet-harbour-8');
    await button(other, 'Reset Password').click();
    // Once the field is gone the new password has been taken, and the waiting page can sign in
    // with it.
    await expect(field(other, 'New Password')).toBeHidden();
    await other.close();
    await signInAgain(page, 'quiet-harbour-8');
  },
};

for (const [way, signIn] of Object.entries(WAYS_BACK)) {
  test(`a form that is being filled in outlasts the end of the session for the same member, ${way}`, async ({
    app,
    page,
    browser,
    controls,
    household,
    allowConsoleError,
  }) => {
    // Matches the statuses 400, 401 and 403, which the browser logs when a request is refused.
    allowConsoleError(/40[013]|WebSocket/);
    await endSessionInForm(page, app, household);
    // The form has to be out of sight first, or the check after signing in could pass on one that
    // had not been interrupted.
    await expect(field(page, 'Name')).toBeHidden();
    await signIn({ app, page, browser, controls, household });

    // Nothing in this test types the name; it was left in the form by `endSessionInForm`.
    await expect(field(page, 'Name')).toHaveValue('Quince Orchard');
    await button(page, 'Save').click();
    await expect(field(page, 'Name')).toBeHidden();
    await page.getByRole('searchbox', { name: 'Search' }).fill('quince orchard');
    await expect(button(page, /^Quince Orchard/)).toBeVisible();
  });
}

test('a holding that is opened again shows what was saved, not what it was first opened with', async ({
  app,
  page,
}) => {
  const screen = investmentsOn(page);
  await app.open('/accounts');
  await screen.button(/Joint Brokerage/).click();
  await screen.row('VTI').click();
  await screen.button('Type ETF').click();
  // Listening starts before the click, because a quick answer would otherwise be missed.
  const saved = page.waitForResponse((response) => !!response.request().postData()?.includes('Common_UpdateHolding'));
  await page.getByRole('radio', { name: 'Derivative' }).click();
  // `waitForResponse` settles once the headers are there; `finished` also waits for the body.
  await (await saved).finished();
  await expect(screen.button('Type Derivative')).toBeVisible();
  // Until the app has taken in the answer, nothing is saved that could be shown again.
  await page.evaluate(() => new Promise((resolve) => void requestIdleCallback(resolve)));

  // No click opens the holding again; the change to the wide layout stands for that.
  await page.setViewportSize(TABLET);
  await expect(button(page, 'Settings')).toBeVisible();
  await expect(screen.button('Type Derivative')).toBeVisible();
});

test('the second click of a double click does nothing to what the first one has opened or uncovered', async ({
  app,
  page,
}) => {
  const detail = transactionDetail(page, app);
  await detail.create();
  await detail.find();

  // The form's close button comes to lie under the pointer.
  await button(page, 'Add transaction').dblclick({ delay: 80 });
  await expect(heading(page, 'Add Transaction')).toBeVisible();
  // And then the button that has opened it.
  await button(page, 'Close').dblclick({ delay: 80 });
  await expect(heading(page, 'Transactions')).toBeVisible();

  // Here it is the backdrop of a sheet.
  await detail.rows.first().click();
  // If the second click reached the backdrop, the sheet would close and the radio button below
  // could not be found.
  await detail.row('Owner').dblclick({ delay: 80 });
  await page.getByRole('radio', { name: /Sam/ }).click();
  await expect(detail.row('Owner')).toContainText('Sam');
});

test('after a start without the server, everything comes back with it', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/ERR_CONNECTION_REFUSED|WebSocket/);
  // Set up before the app opens, so that its first requests are refused already. Other paths still
  // load, among them the page itself.
  await page.route(/\/(graphql|flags|users)\b/, (route) => route.abort('connectionrefused'));
  await app.open();
  const failures = button(page, 'Try again');
  // `nth` counts from zero, so this waits until at least three parts have failed.
  await expect(failures.nth(2)).toBeVisible();

  // Nobody presses any of them.
  await page.unrouteAll();
  // Asks for real content first, since a count of zero failures would also hold on an empty page.
  await expect(button(page, /^Let's review some transactions/)).toBeVisible();
  await expect(failures).toHaveCount(0);
});
