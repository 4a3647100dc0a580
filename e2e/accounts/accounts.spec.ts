/*
 * Tests the accounts list, its chart, filters and group order, and the course of a refresh of all
 * accounts. Expected amounts are read through GraphQL when a test needs them and formatted as the
 * screen shows them, so few are written out here. The controls steer the server's side: its clock,
 * failures, delays and flags. Where a test depends on a request having been answered, it starts to
 * listen before the action that sends it.
 */
import { reconnect } from '../connections/connections.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import {
  accountRow,
  chooseFromMenu,
  dollars,
  openAccounts,
  openMenuAtRefreshAll,
  readBalances,
  refreshAll,
  sumOf,
} from './accounts.helpers.ts';

/**
 * Finds the request by its body, and tells the controls which operation to delay or refuse.
 */
const REFRESH_ALL = 'Common_ForceRefreshAllAccounts';
/** Long enough for the stand-in provider to finish with every account. */
const WHOLE_REFRESH_MS = 20_000;
const DAY_MS = 86_400_000;

/**
 * Gives the figure at the time of the call, so a test has to call it again after the balances
 * change.
 */
const getNetWorth = async (app: App) => dollars.format(sumOf(await readBalances(app)));

test('the list is complete on a phone that is too slow to be ever idle', async ({ page, app }) => {
  // The replacement never runs its callback, so a list that left rows to idle time would stay
  // incomplete. It has to be in place before the page's own scripts run.
  await page.addInitScript(() => void (window.requestIdleCallback = () => 0));
  await openAccounts(page, app);
  await expect(accountRow(page, 'Car Loan')).toBeVisible();
});

test('the net worth is the sum of the accounts, over every range and in its breakdown', async ({ page, app }) => {
  await openAccounts(page, app);
  // A locator searches anew at each use, so this one follows the page through the ranges and into
  // the breakdown.
  const netWorth = page.getByText(await getNetWorth(app));
  const cash = page.getByRole('button', { name: /^Cash/ });
  for (const [range, period] of [
    ['YTD', 'Year to date'],
    ['ALL', 'All time'],
    ['3M', '3 months'],
  ] as const) {
    await page.getByRole('radio', { name: range }).click();
    // The period in the Cash group shows that the new range has arrived. Without this wait, the
    // net worth could still be that of the previous range.
    await expect(cash).toContainText(period);
    // The chart names it again where it is all that there is, as on January 1 in the year to date.
    await expect(netWorth.first()).toBeVisible();
  }
  await app.expectAccessible();

  await page
    .getByRole('button', { name: /% of assets$/ })
    .first()
    .click();
  await expect(page.getByRole('heading', { name: 'Liabilities' })).toBeVisible();
  await expect(netWorth.last()).toBeVisible();
  // One match belongs to the screen below and one to the breakdown, so a breakdown with a
  // different sum would leave only one.
  await expect(netWorth).toHaveCount(2);
  await app.expectAccessible();
});

test('an account stays open through a reload', async ({ page, app }) => {
  await openAccounts(page, app);
  await accountRow(page, 'Car Loan').click();
  // Something must follow the slash, so the reload starts from the account's own address and not
  // from the list.
  await expect(page).toHaveURL(/\/accounts\/./);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Car Loan' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Summary' })).toBeVisible();
});

test("a debt's chart shows what is owed, as its group does", async ({ page, app }) => {
  await openAccounts(page, app);
  const loans = (await readBalances(app)).filter(({ displayName }) => /Mortgage|Loan/.test(displayName));
  // Added without the sign that sumOf would give, because a debt's chart and group show what is
  // owed as a positive amount.
  const owed = dollars.format(loans.reduce((sum, { displayBalance }) => sum + displayBalance, 0));

  await page.getByRole('radio', { name: 'Loans' }).click();
  await expect(page.getByText(owed, { exact: true })).toHaveCount(2);
});

test('the accounts can be narrowed to an owner, and the filter cleared', async ({ page, app }) => {
  await openAccounts(page, app);
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('button', { name: /^Owners/ }).click();
  await page.getByRole('checkbox', { name: /Sam/ }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  // Waiting for an account that stays proves that the list is there. A hidden Joint Checking alone
  // would also pass on an empty list.
  await expect(accountRow(page, 'Studio Checking')).toBeVisible();
  await expect(accountRow(page, 'Joint Checking')).toBeHidden();

  // The button's name now carries the number of filters in force.
  await page.getByRole('button', { name: 'Filters, 1' }).click();
  await page.getByRole('button', { name: 'Clear all' }).click();
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
});

test("the groups are put into the household's own order", async ({ page, app }) => {
  await openAccounts(page, app);
  await chooseFromMenu(page, 'Reorder groups');
  const dialog = page.getByRole('dialog', { name: 'Reorder groups' });
  await app.expectAccessible();
  // Listens before the key press, as a quick answer could otherwise be missed. It is awaited
  // before the restart, so that the new order has been answered by then.
  const saved = page.waitForResponse((response) => !!response.request().postData()?.includes('AccountGroupOrder'));
  await dialog.getByRole('button', { name: /^Investments/ }).press('Alt+ArrowUp');
  await saved;

  await app.restart();
  await openAccounts(page, app);
  // An array compares the number of matches and their order too, so Investments has to come first.
  await expect(page.getByRole('radio').filter({ hasText: /^(Cash|Investments)$/ })).toHaveText(['Investments', 'Cash']);
});

test('accounts that fail to load say so and can be asked for again', async ({
  page,
  app,
  controls,
  allowConsoleError,
}) => {
  allowConsoleError(/500/);
  // With no limit on the failures, a repeated request cannot succeed before the controls are
  // cleared.
  await controls.fail('Mobile_GetAccounts', { times: Infinity });
  await app.open('/accounts');
  const failure = page.getByRole('alert').filter({ hasText: "We couldn't load your accounts" });
  await expect(failure).toBeVisible();

  await controls.clear();
  await failure.getByRole('button', { name: 'Try again' }).click();
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
});

test.describe('refreshing all accounts', () => {
  test('shows its progress, brings the new balances, and is then limited', async ({ page, app, controls }) => {
    // The banks have told of today already.
    await controls.advanceClock(3 * DAY_MS);
    await openAccounts(page, app);
    // Read after the clock has moved, so that a difference from the later figure comes from the
    // refresh.
    const before = await getNetWorth(app);
    await refreshAll(page);
    await page.getByRole('button', { name: /accounts synced/ }).click();
    await expect(page.getByText('This may take a few minutes.')).toBeVisible();

    await controls.advanceClock(WHOLE_REFRESH_MS);
    await expect(page.getByText(/^Quorvan found/)).toBeVisible();
    await app.expectAccessible();
    await page.getByRole('button', { name: 'Close' }).click();
    const after = await getNetWorth(app);
    // Makes sure the next check can tell new from old: with equal sums, a stale screen would pass.
    expect(after).not.toBe(before);
    await expect(page.getByText(after)).toBeVisible();

    await refreshAll(page);
    await expect(page.getByText(/recently refreshed your accounts/)).toBeVisible();
    await expect(page.getByRole('alertdialog')).toBeHidden();
  });

  test('tells of an account that failed, which can then be reconnected', async ({ page, app, controls }) => {
    await page.clock.install();
    await openAccounts(page, app);
    await refreshAll(page);
    await page.getByRole('button', { name: /accounts synced/ }).click();
    await expect(page.getByText('Waiting...').first()).toBeVisible();
    await controls.advanceClock(WHOLE_REFRESH_MS);
    await expect(page.getByText("1 account couldn't be refreshed")).toBeVisible();

    await page.getByRole('button', { name: /^Car Loan Connection lost/ }).click();
    await page.getByRole('button', { name: 'Update now' }).click();
    await reconnect(page);
    await expect(page.getByText('Account disconnected')).toHaveCount(0);
  });

  test('comes back after its sheet and after a reload, until it is dismissed', async ({ page, app, controls }) => {
    const toast = page.getByRole('button', { name: /accounts synced/ });
    await openAccounts(page, app);
    const started = page.waitForResponse((response) => !!response.request().postData()?.includes(REFRESH_ALL));
    await refreshAll(page);
    // The server must have answered the start before its clock is set back.
    await started;
    // Back before its start, the refresh cannot end during this flow.
    await controls.setClock(new Date(Date.now() - 5 * 60_000));

    await toast.click();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(toast).toBeVisible();
    // Loads the page afresh, so the toast cannot come from the memory of the previous one.
    await page.goto('/accounts');
    await expect(toast).toBeVisible();
    await expect(await openMenuAtRefreshAll(page)).toBeDisabled();
    // Closes the menu that the check left open, so that the screen below can be used again.
    await page.keyboard.press('Escape');

    await page.getByRole('button', { name: 'Dismiss' }).click();
    await expect(await openMenuAtRefreshAll(page)).toBeEnabled();
    await expect(toast).toBeHidden();
  });

  test('is free again when its toast was closed before the answer', async ({ page, app, controls }) => {
    await openAccounts(page, app);
    // Holds the answer back for two seconds, which leaves time to dismiss the toast first.
    await controls.delay(REFRESH_ALL, 2000);
    await refreshAll(page);
    await page.getByRole('button', { name: 'Dismiss' }).click();
    await expect(await openMenuAtRefreshAll(page)).toBeEnabled();
    await expect(page.getByText(/accounts synced/)).toBeHidden();
  });

  test('says so when the request is refused', async ({ page, app, controls }) => {
    await openAccounts(page, app);
    await controls.refuse(REFRESH_ALL, { message: 'The provider is down.' });
    await refreshAll(page);
    await expect(page.getByText('The provider is down.')).toBeVisible();
    await expect(page.getByText(/accounts synced/)).toBeHidden();
  });

  test('without the progress display, tells of its start and its end', async ({ page, app, controls }) => {
    await controls.setFlag('feat-sync-transparency-mobile', 'off');
    // Has to come before the page opens, so that the timers it sets are the ones fastForward
    // moves.
    await page.clock.install();
    await openAccounts(page, app);
    const started = page.waitForResponse((response) => !!response.request().postData()?.includes(REFRESH_ALL));
    await refreshAll(page);
    await expect(page.getByText('Refreshing your accounts')).toBeVisible();
    await started;

    await controls.advanceClock(WHOLE_REFRESH_MS);
    // Moving the server's clock does not move the page's. Each round jumps the page 20 seconds
    // ahead and gives the message 3 seconds to appear, and a round that fails is repeated.
    await expect(async () => {
      await page.clock.fastForward(WHOLE_REFRESH_MS);
      await expect(page.getByText('The refresh has finished')).toBeVisible({ timeout: 3000 });
    }).toPass();
    await expect(page.getByText(await getNetWorth(app))).toBeVisible();
  });
});

test.describe('a household without accounts', () => {
  // Applies to this group alone. The test opens the page itself, since openAccounts waits for a
  // sample account.
  test.use({ householdOptions: { sample: false } });

  test('is invited to add one', async ({ page, app }) => {
    await app.open('/accounts');
    await expect(page.getByText('See everything you own and owe in one place')).toBeVisible();
    await app.expectAccessible();
  });
});
