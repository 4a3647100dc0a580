/*
 * Tests the dashboard in the browser: reading and arranging its cards, leaving and coming back,
 * and what it does with slow, failing or missing data. Most tests start from `openDashboard`,
 * which returns once the upper and lower figures are there; those that need a delay or failure set
 * it first and open the app themselves. Where the screen can't tell whether data was fetched
 * again, the recorded requests are counted or their variables read.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert } from '../testing/page.ts';
import { dashboard, loadLowerCards, openDashboard } from './dashboard.helpers.ts';

const SNAPSHOTS = 'Common_GetAggregateSnapshots';
const REFRESH_ALL = 'Common_ForceRefreshAllAccounts';
const TRANSACTIONS = 'Mobile_GetTransactionsDashboardCard';
const INVESTMENTS = 'Mobile_GetInvestmentsDashboardCard';
const DAY_MS = 24 * 60 * 60 * 1000;
/**
 * Anchored at both ends, so that only these three cards match and others, such as the spending
 * card, don't disturb counts and order.
 */
const CARDS = /^dashboard-(net-worth|transactions|investments)$/;

/**
 * Gives the cards in page order, as they are at that moment. It doesn't wait for a change, which
 * is why its callers poll.
 */
const readCards = (page: Page) =>
  page.getByTestId(CARDS).evaluateAll((cards) => cards.map((card) => card.getAttribute('data-testid')));

test('the net worth card can be read by day, by range and by account type', async ({ page, app }) => {
  const { netWorth, netWorthTitle } = await openDashboard(page, app);
  await app.expectAccessible();
  const title = await netWorthTitle.innerText();

  await netWorth.getByRole('slider').press('ArrowRight');
  // With a point chosen, the title is an amount with cents, such as "$12,345.67", and no longer
  // ends in "net worth". Leaving the slider brings the first title back.
  await expect(netWorthTitle).toHaveText(/^\$[\d,]+\.\d\d\s*$/);
  await netWorth.getByRole('slider').blur();
  await expect(netWorthTitle).toHaveText(title);

  await button(page, 'Select date range: 1M').click();
  await page.getByRole('menuitem', { name: '1 year' }).click();
  await expect(netWorth).toContainText('1 year');
  // The range changes what the chart covers, not what the household is worth now, so the title
  // must stay.
  await expect(netWorthTitle).toHaveText(title);

  await netWorth.getByRole('tab', { name: 'Page 3 of 3' }).click();
  await netWorth.getByRole('button', { name: /Credit Cards/ }).click();
  await expect(page.getByRole('heading', { name: 'Accounts', exact: true })).toBeVisible();
  await button(page, 'Back').click();
  // The card is still on its third page after the way back, not on its first.
  await expect(netWorth.getByRole('heading', { name: 'Liabilities' })).toBeVisible();
});

test('the cards lead to their screens, and catch up on the way back', async ({ page, app }) => {
  const { transactionRows } = await openDashboard(page, app);

  await button(page, 'See all investments').click();
  await expect(page.getByRole('heading', { name: 'Investments', exact: true })).toBeVisible();
  await button(page, 'Back').click();

  await transactionRows.first().click();
  await expect(page.getByRole('heading', { name: 'Transaction', exact: true })).toBeVisible();
  const { accounts, categories } = await app.graphql<Record<'accounts' | 'categories', { id: string }[]>>(
    '{ accounts { id } categories { id } }',
  );
  // Created behind the app's back while another screen covers the dashboard, so the card can show
  // it only by asking again.
  await app.graphql(
    'mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
    {
      input: {
        accountId: accounts[0]?.id,
        categoryId: categories[0]?.id,
        merchantName: 'Corner Florist',
        amount: -31,
        // As a partner enters it in whose time zone tomorrow has begun.
        date: new Date(Date.now() + DAY_MS).toLocaleDateString('en-CA'),
      },
    },
  );
  await button(page, 'Back').click();
  // Dated a day ahead, it belongs at the top, and it would be missing if the card asked only for
  // dates up to today.
  await expect(transactionRows.first()).toContainText('Corner Florist');
});

test('a dashboard that started under a linked screen catches up when it is uncovered', async ({
  page,
  app,
  controls,
}) => {
  await app.open('/investments');
  // The dashboard loads underneath although another screen was opened, which accounts for this
  // first request.
  await expect.poll(() => controls.requests(SNAPSHOTS)).toHaveLength(1);
  // Waits until the first answer is on the card, so that the second request below is clearly a new
  // one, made on uncovering.
  await expect(dashboard(page).netWorth).toContainText('$');
  await button(page, 'Back').click();
  await expect.poll(() => controls.requests(SNAPSHOTS)).toHaveLength(2);
});

test('the transactions card lists what needs review, and opens the same in the full list', async ({ page, app }) => {
  const { transactions, transactionRows } = await openDashboard(page, app);

  await button(page, 'Show transactions: All').click();
  const anyone = page.getByRole('radio', { name: /Anyone/ });
  // Waits for a number that doesn't start with zero, so the count read next is neither missing nor
  // 0.
  await expect(anyone).toHaveText(/Anyone\s*[1-9]/);
  // Turns a text such as "Anyone 7" into 7, to be compared with the card and with the full list.
  const count = Number(/\d+/.exec(await anyone.innerText())?.[0]);
  await app.expectAccessible();
  // The sheet is as tall as its few rows, not as the window.
  expect((await page.getByRole('dialog').boundingBox())?.height).toBeLessThan(400);
  await anyone.click();

  await expect(transactions).toContainText('Needs review');
  // The card has room for five rows: 12 to review give 5 rows, 3 give 3.
  await expect(transactionRows).toHaveCount(Math.min(count, 5));
  await button(page, 'See all that need review').click();
  // Left in the singular, the text fits "1 transaction" as well as "7 transactions".
  await expect(page.getByTestId('transactions-summary')).toContainText(`${count} transaction`);
  await expect(button(page, 'Back')).toBeVisible();
});

test('a new arrangement is saved, but not before the server agrees', async ({ page, app, controls }) => {
  const { customize, netWorth } = await openDashboard(page, app);
  await customize.click();
  await page.getByRole('checkbox', { name: 'Transactions', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Review transactions' }).click();
  // Past the transactions, the budget, the spending and the net worth.
  for (let step = 0; step < 4; step++) {
    // Moves the card by keyboard, one place with each press, so it ends up above the net worth.
    await page.getByRole('checkbox', { name: 'Investments' }).press('Alt+ArrowUp');
  }
  await app.expectAccessible();

  // The refusal is used up by the first "Apply". The second sends the same arrangement again,
  // which shows that the sheet has kept it.
  await controls.refuse('Common_UpdateDashboardConfig', { message: 'Not now.' });
  await button(page, 'Apply').click();
  await expectAlert(page, 'Sorry, something went wrong. Please try again.');
  await button(page, 'Apply').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // The transactions card is gone because its box was cleared. Spending and budget are still
  // there, but `CARDS` leaves them out.
  await expect.poll(() => readCards(page)).toEqual(['dashboard-investments', 'dashboard-net-worth']);

  await app.restart();
  await expect(netWorth).toContainText('net worth');
  // Read again after the restart, so the order must have been saved and not just shown.
  await expect.poll(() => readCards(page)).toEqual(['dashboard-investments', 'dashboard-net-worth']);
  await expect(page.getByRole('button', { name: /review some transactions/ })).toBeHidden();
});

test('slow cards hold their room', async ({ page, app, controls }) => {
  // Long enough for the heights to be measured while all three cards are still waiting for data.
  for (const name of [SNAPSHOTS, TRANSACTIONS, INVESTMENTS]) await controls.delay(name, 12_000);
  const cards = page.getByTestId(CARDS);
  const readHeights = () => cards.evaluateAll((all) => all.map((card) => card.clientHeight));

  await app.open('/');
  await loadLowerCards(page);
  await expect(cards.getByRole('progressbar')).toHaveCount(3);
  // Taken only once three progress bars are there, or a card that hasn't begun to load could give
  // the wrong height to compare with.
  const heights = await readHeights();
  await expect(cards.getByRole('progressbar')).toHaveCount(0);
  expect(await readHeights()).toEqual(heights);
});

test('an invitation to review that comes late moves nothing', async ({ page, app, controls }) => {
  // Every such request is delayed, so a repeated one can't bring the invitation in before the
  // first measurement.
  await controls.delay('Mobile_ReviewTransactionsDashboardButton', 5000, { times: Infinity });
  const { netWorth } = dashboard(page);
  await app.open('/');
  await expect(netWorth).toBeVisible();
  const invitation = button(page, /^Let's review some transactions/);
  await expect(invitation).toBeHidden();
  // Position and size are taken while the invitation is still hidden. The comparison at the end is
  // exact, so even one pixel of movement fails.
  const place = await netWorth.boundingBox();
  await expect(invitation).toBeVisible();
  expect(await netWorth.boundingBox()).toEqual(place);
});

test('a failing card says so by itself, and a refresh mends it', async ({ page, app, controls, allowConsoleError }) => {
  allowConsoleError(/status of 500/);
  await controls.fail(TRANSACTIONS, { times: Infinity });
  const { transactions, transactionRows, netWorthTitle, refresh } = dashboard(page);
  await app.open('/');
  await loadLowerCards(page);
  await expect(transactions.getByRole('alert')).toContainText("We couldn't load your transactions");
  // The failure stays within its card: the net worth beside it has loaded as usual.
  await expect(netWorthTitle).toContainText('net worth');

  // Must come before the click, since the failure would otherwise meet the refreshed request too.
  await controls.clear();
  await refresh.click();
  await expect(transactionRows).toHaveCount(5);
  await expect(refresh).toBeEnabled();
});

test('a refresh asks the banks too, and says nothing of it where they were asked within the hour', async ({
  page,
  app,
  controls,
}) => {
  const { refresh } = dashboard(page);
  await openDashboard(page, app);
  // Opening the dashboard asks nothing of the banks, so the counts below come from the clicks
  // alone.
  expect(await controls.requests(REFRESH_ALL)).toHaveLength(0);
  // The second round falls within the hour after the first. Its request is sent all the same, and
  // must end without a message.
  for (const count of [1, 2]) {
    await refresh.click();
    await expect.poll(async () => (await controls.requests(REFRESH_ALL)).length).toBe(count);
    // Waits for the refresh to finish, so that a message it might bring would be there before the
    // absences are checked.
    await expect(refresh).toBeEnabled();
  }
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page.getByText("We couldn't refresh your accounts")).toHaveCount(0);
  const answer = await app.graphql<{ latestForceRefreshOperation: object | null }>(
    '{ latestForceRefreshOperation { id } }',
  );
  // Asks the server itself, because a request that was sent doesn't prove that a refresh was
  // recorded.
  expect(answer.latestForceRefreshOperation).not.toBeNull();
});

test('the cards are made anew on a new day', async ({ page, app, controls }) => {
  await openDashboard(page, app);
  await page.getByRole('tab', { name: 'Accounts' }).click();
  await expect(page.getByRole('heading', { name: 'Accounts', exact: true })).toBeVisible();

  const tomorrow = new Date(Date.now() + 24 * 60 * 60 * 1000);
  // Sets the time in the page only and fires no timers, so it is the return to the tab that makes
  // the app notice the new day.
  await page.clock.setSystemTime(tomorrow);
  await page.getByRole('tab', { name: 'Dashboard' }).click();
  // Looks at the latest request, since earlier ones carry the old date. The "en-CA" locale writes
  // the local date as year-month-day, the form the filter uses.
  await expect
    .poll(async () => (await controls.requests(TRANSACTIONS)).at(-1)?.variables)
    .toMatchObject({ filters: { endDate: tomorrow.toLocaleDateString('en-CA') } });
});

test('the outage banner comes and goes with its flag', async ({ page, app, controls }) => {
  await openDashboard(page, app);
  // The flag changes while the app is open, without a reload. The message is the same both times,
  // so only the on and off can make the difference.
  await controls.setFlag('show-outage-banner', 'on', { message: 'Banks are slow today.' });
  await expect(page.getByText('Banks are slow today.')).toBeVisible();
  await controls.setFlag('show-outage-banner', 'off', { message: 'Banks are slow today.' });
  await expect(page.getByText('Banks are slow today.')).toBeHidden();
});

test.describe('without accounts', () => {
  test.use({ householdOptions: { sample: false } });

  test('samples stand in, without a request, until the first account is there', async ({ page, app, controls }) => {
    const { netWorth, netWorthTitle, transactions, investments } = dashboard(page);
    await app.open('/');
    await loadLowerCards(page);
    await expect(netWorth).toContainText('net worth');
    // The card does say "net worth", but the heading that would carry an amount stays hidden while
    // samples are shown.
    await expect(netWorthTitle).toBeHidden();
    await app.expectAccessible();
    for (const name of [TRANSACTIONS, INVESTMENTS]) expect(await controls.requests(name)).toEqual([]);
    // Asked for as the app started, before it knew that there are no accounts.
    expect(await controls.requests(SNAPSHOTS)).toHaveLength(1);

    await button(page, 'Connect your bank & credit cards').click();
    await expect(page.getByRole('dialog')).toBeVisible();
    // Added through the API while the dialog is open, so the dashboard has to find out by itself
    // once the dialog closes.
    await app.graphql(
      'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }',
      {
        input: { name: 'Jar', type: 'depository', subtype: 'checking', displayBalance: 1250, includeInNetWorth: true },
      },
    );
    await button(page, 'Close').click();

    // The jar's 1,250 is the whole net worth, which shows that none of the sample figures has
    // remained.
    await expect(netWorthTitle).toHaveText('$1,250 net worth');
    await expect(transactions).toContainText('No transactions yet');
    await expect(investments).toContainText('No stocks or funds yet');
    await expect(button(page, 'Connect your bank & credit cards')).toBeHidden();
  });
});
