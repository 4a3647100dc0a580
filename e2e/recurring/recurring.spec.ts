/*
 * Tests the recurring pages: paging through months, filtering the list, ending a stream, editing a
 * card statement, a link that marks one as paid, and the dashboard's card. Most tests change
 * something, restart the app and look again, so that a change held only on the screen would fail.
 * After a restart they wait for the month first, because a check that something is hidden also
 * passes on a page that hasn't loaded.
 */
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, heading } from '../testing/page.ts';
import { daysOf, monthTitle, openLastMonth, openRecurring, options, waitForMonth } from './recurring.helpers.ts';

/** A bill that the sample household pays every month. */
const BILL = 'Reelhouse';
const CARD = 'Everyday Rewards Card';

test('months page, and what is listed adds up to the summary', async ({ app, page }) => {
  await openRecurring(page, app);
  await app.expectAccessible();
  // The title is kept for daysOf, which finds the days by the name of their month.
  const month = await openLastMonth(page);

  await button(page, 'Collapse completed').click();
  // Collapsing leaves only the section's header, so the totals read next come from there and not
  // from single items.
  await expect(options(page, BILL)).toBeHidden();

  // All of last month is done, so its one section holds the month's sums.
  const totals = await page.getByText(/^\$[\d,.]+ total$/).allTextContents();
  // The texts are read once, without waiting, so the count guards against a loop over too few.
  expect(totals).toHaveLength(3);
  for (const total of totals) {
    // "$150.00 total" becomes a pattern for "$150.00" alone, with an optional plus before it. The
    // backslash put before the amount escapes its dollar sign.
    await expect(page.getByText(new RegExp(`^\\+?\\${total.replace(' total', '')}$`)).first()).toBeVisible();
  }

  await daysOf(page, month).first().click();
  // A day can hold a merchant's payment or a card's statement, and each has a heading of its own.
  await expect(page.getByText(/^(Last transactions|Recent Balances)$/).first()).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Close').click();

  await app.restart();
  await waitForMonth(page);
  // The app is back on the current month after the restart, so the test pages back again to reach
  // the collapsed section.
  await openLastMonth(page);
  await expect(button(page, 'Expand completed')).toBeVisible();
  await expect(options(page, BILL)).toBeHidden();
});

test('the list is filtered and grouped, and what no longer recurs is gone for good', async ({ app, page }) => {
  await openRecurring(page, app);
  await page.getByRole('radio', { name: 'All Recurring' }).click();
  await expect(options(page, BILL)).toBeVisible();

  await button(page, 'Filters').click();
  await page.getByRole('radio', { name: 'Frequency' }).click();
  await button(page, 'Type').click();
  await page.getByRole('checkbox', { name: 'Income' }).click();
  // Closes the choice of types only; the filters as a whole take effect with the second Apply.
  await button(page, /^(Done|Apply)/).click();
  await app.expectAccessible();
  await button(page, 'Apply').click();
  await expect(heading(page, 'Every month')).toBeVisible();
  // The bill is spending, so a list of income alone leaves it out.
  await expect(options(page, BILL)).toBeHidden();

  // The button's name now counts the two choices made, the grouping and the type.
  await button(page, 'Filters, 2').click();
  await button(page, 'Clear all').click();
  // Runs twice: the first time to be undone, the second time to last beyond the restart.
  const end = async () => {
    await options(page, BILL).click();
    await button(page, 'Not recurring').click();
    await expect(page.getByText('Marked merchant as not recurring')).toBeVisible();
    await expect(options(page, BILL)).toBeHidden();
  };
  await end();
  await button(page, 'Undo').click();
  await expect(options(page, BILL)).toBeVisible();
  await end();

  await app.restart();
  await waitForMonth(page);
  await page.getByRole('radio', { name: 'All Recurring' }).click();
  // Waits for another item first, which shows that the list has loaded and the bill is really
  // missing from it.
  await expect(options(page, 'Easel Design Suite')).toBeVisible();
  await expect(options(page, BILL)).toBeHidden();
});

test('a statement is marked, and its amount changed and restored', async ({ app, page }) => {
  await openRecurring(page, app);
  await openLastMonth(page);
  // A locator is looked up anew at each use, so this one still works after the restart.
  const status = button(page, `Payment status of ${CARD}`);
  await expect(status).toHaveText('Paid');

  await options(page, CARD).click();
  await button(page, 'Mark as unpaid').click();
  await expect(status).toHaveText('Unpaid');

  // The status opens the statement itself, where its amount can be changed; the options menu was
  // the shorter way to mark it.
  await status.click();
  await button(page, 'Change amount').click();
  await page.getByRole('textbox', { name: 'Statement amount' }).fill('12.34');
  await button(page, 'Save').click();
  await expect(page.getByText('$12.34').last()).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Mark as paid').click();
  await expect(button(page, 'Mark as unpaid')).toBeVisible();

  await app.restart();
  await waitForMonth(page);
  await openLastMonth(page);
  await expect(status).toHaveText('Paid');
  // Both changes outlast the restart: the statement is paid, and the total uses the amount typed
  // in.
  await expect(page.getByText('$12.34 total')).toBeVisible();
  await options(page, CARD).click();
  await button(page, 'Restore the reported amount').click();
  await expect(page.getByText('$12.34 total')).toBeHidden();
});

test('a link marks a statement as paid, once', async ({ app, page }) => {
  const { creditReportLiabilityAccounts } = await app.graphql<{
    creditReportLiabilityAccounts: { lastStatement: { id: string } }[];
  }>('{ creditReportLiabilityAccounts { lastStatement { id } } }');
  const id = creditReportLiabilityAccounts[0]?.lastStatement.id;
  // Sets the statement to unpaid first, so that the paid status found at the end can only come
  // from the link.
  await app.graphql(
    `mutation { updateBillPaid(creditReportLiabilityStatementId: "${id}", isPaid: false) { __typename } }`,
  );

  await app.open(`/recurring?markAsPaid=${id}`);
  await expectAlert(page, 'Mark this statement as paid?', 'Mark as paid');
  await expect(page.getByText('Statement marked as paid')).toBeVisible();
  // Asks the server as well, since the message on the screen alone wouldn't prove that the status
  // was stored.
  const { creditReportLiabilityStatements } = await app.graphql<{
    creditReportLiabilityStatements: { paymentStatus: string }[];
  }>(`{ creditReportLiabilityStatements(filters: { id: "${id}" }, limit: 1) { paymentStatus } }`);
  expect(creditReportLiabilityStatements).toEqual([{ paymentStatus: 'paid' }]);

  await app.restart();
  await waitForMonth(page);
  // The link has done its work, so the question must not come up again on the next start.
  await expect(page.getByText('Mark this statement as paid?')).toBeHidden();
});

test('the dashboard tells what is due next, and leads on', async ({ app, page }) => {
  await app.open('/dashboard');
  await loadLowerCards(page);
  const card = page.getByTestId('dashboard-recurring');
  await card.waitFor();
  await card.scrollIntoViewIfNeeded();
  await expect(card.getByText(/^\$[\d,.]+ remaining due$/)).toBeVisible();

  await card.getByRole('button', { name: 'Select date range' }).click();
  await page.getByRole('menuitem', { name: 'In the next 30 days' }).click();
  await expect(card.getByText('Merchant • Every month').first()).toBeVisible();
  const today = new Date();
  const { recurringRemainingDue } = await app.graphql<{ recurringRemainingDue: { amount: number } }>(
    'query ($from: Date!, $to: Date!) { recurringRemainingDue(startDate: $from, endDate: $to, includeLiabilities: true) { amount } }',
    { from: toDay(today), to: toDay(new Date(today.getTime() + 30 * 86_400_000)) },
  );
  // The amount is shown without a sign and without empty cents: -1200 becomes "1,200.00" and then
  // "1,200", while -1234.5 stays "1,234.50".
  const due = Math.abs(recurringRemainingDue.amount).toLocaleString('en-US', { minimumFractionDigits: 2 });
  await expect(card.getByText(`$${due.replace(/\.00$/, '')} remaining due`)).toBeVisible();

  await card.getByRole('button', { name: 'See all that recurs' }).click();
  await expect(monthTitle(page)).toBeVisible();
});

/**
 * The Swedish locale writes dates as yyyy-MM-dd, in local time. The constant may stand below its
 * use because the tests run only after the whole module has been evaluated.
 */
const toDay = (date: Date) => date.toLocaleDateString('sv');
