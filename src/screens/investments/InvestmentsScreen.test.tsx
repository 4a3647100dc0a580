/*
 * Renders the whole investments screen against canned GraphQL answers and checks what a user sees
 * and where presses lead. `show` builds the answers from a few parameters, and a test then looks
 * at the texts, the opened routes, the store or the requests that were sent. Most tests first wait
 * for the VTI row, as a sign that the holdings have arrived.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import {
  Mobile_GetInvestmentsPortfolioDocument,
  Mobile_GetPortfolioBenchmarksDocument,
  Mobile_GetSecuritiesHistoricalPerformanceDocument,
} from '@common/generated/graphql';
import { DATE_RANGE_SHORTCUTS } from '@common/lib/investments/filters';
import { announceChanges } from '@/lib/graphQl/changes';
import { getInvestmentFilters } from '@/state/investments/selectors';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { GET_HOLDINGS_LIST, GET_INVESTMENTS_ACCOUNTS } from './documents';
import { InvestmentsScreen } from './InvestmentsScreen';

// The allocation's bars grow on timers.
jest.useFakeTimers();

/**
 * An edge of the holdings list. The total is the same for each, so the rows differ by ticker, type
 * and quantity.
 */
const holding = (
  ticker: string,
  type: string,
  typeDisplay: string,
  quantity: number,
  pricedSince: string | null = null,
) => ({
  node: { quantity, totalValue: 1200, security: { ticker, type, pricedSince }, holdings: [{ typeDisplay }] },
});

/**
 * No ticker, and a quantity equal to the total value: the shape of an account known just by its
 * balance.
 */
const FUND = {
  node: {
    quantity: 900,
    totalValue: 900,
    security: { id: 'fund', name: 'Village Fund', ticker: '', type: 'other', pricedSince: null },
    holdings: [{ typeDisplay: 'Other', account: { id: 'fund' } }],
  },
};

/**
 * Each number makes one account with that many holdings, so [] means no accounts and [0, 0] two
 * empty ones. `tracking` is spread over every account, and `pricedSince` goes to the portfolio and
 * to GLMR alone.
 */
function show(holdingsCounts: number[], state?: AppOptions['state'], tracking = {}, pricedSince: string | null = null) {
  return renderWithApp(<InvestmentsScreen />, {
    state,
    answers: [
      answer(GET_INVESTMENTS_ACCOUNTS, {
        accounts: holdingsCounts.map((holdingsCount) => ({ holdingsCount, deactivatedAt: null, ...tracking })),
      }),
      answer(Mobile_GetPortfolioBenchmarksDocument, {
        portfolio: { performance: { benchmarks: [{ security: { id: 'sp', ticker: '^GSPC' } }] } },
      }),
      answer(Mobile_GetInvestmentsPortfolioDocument, {
        portfolio: {
          pricedSince,
          performance: { totalValue: 2400 },
          batchedPerformance: {
            historicalCharts: DATE_RANGE_SHORTCUTS.map(() => ({
              chart: [{ date: '2026-01-05', value: 0, returnPercent: 2.87 }],
            })),
          },
          allocationSimple: [
            { type: 'equity', typeDisplay: 'Stock', allocationPercent: 33.333, totalValue: 800 },
            { type: 'etf', typeDisplay: 'ETF', allocationPercent: 66.667, totalValue: 1600 },
          ],
        },
      }),
      answer(GET_HOLDINGS_LIST, {
        portfolio: {
          aggregateHoldings: {
            edges: [
              holding('GLMR', 'cryptocurrency', 'Cryptocurrency', 0.5, pricedSince),
              holding('VTI', 'etf', 'ETF', 10),
              FUND,
            ],
          },
        },
      }),
    ],
  });
}

/**
 * Gives the matching texts in the order of the screen, so that a comparison checks sorting as well
 * as wording.
 */
const textsLike = (pattern: RegExp) => screen.getAllByText(pattern).flatMap(({ children }) => children);

test('shows the allocation by size and the holdings by type, and compares with the default benchmark', async () => {
  const { store } = await show([2]);
  await screen.findByText('VTI');
  // GLMR comes first in the answer, yet the ETF is listed above it. The quantity of a
  // cryptocurrency is shown with six decimals, that of the ETF with two.
  expect(textsLike(/shares$/)).toEqual(['10.00 shares', '0.500000 shares']);
  // The answer has the 800 of stock first, so this order shows that the chart sorts by size.
  expect(textsLike(/^\$.*%\)$/)).toEqual(['$1,600.00 (66.667%)', '$800.00 (33.333%)']);
  await waitFor(() =>
    expect(getInvestmentFilters(store.getState()).selectedBenchmark).toEqual({ value: 'sp', label: 'S&P 500' }),
  );
});

// Prices that go back eight days don't fill the range at index 5, which is labelled as one year,
// so the label has to name the day instead.
test('a return tells since when prices are known, where that isn’t as long as the range', async () => {
  const eightDaysAgo = DateTime.now().minus({ days: 8 });
  await show(
    [2],
    { investments: { filters: { dateRangeShortcut: 5, selectedBenchmark: null } } },
    {},
    eightDaysAgo.toISODate(),
  );
  await fireEvent.press(await screen.findByRole('radio', { name: 'Change' }));
  const since = new RegExp(`^Since ${eightDaysAgo.toFormat('MMM d, yyyy')}$`, 'i');
  // Above the chart, and above what was bought then. The list's other sections are older.
  expect((await screen.findAllByText(since)).length).toBe(2);
  // Where the prices aren't known to be younger, the label still names the full range.
  expect(screen.getAllByText(/^1 year$/i).length).toBe(2);
});

test('an account of which only the balance is known stands there by its name, and leads to its page', async () => {
  const { opened } = await show([1]);
  await fireEvent.press(await screen.findByRole('button', { name: /Village Fund/ }));
  expect(opened).toMatchObject([{ routeName: 'AccountDetail', props: { accountId: 'fund' } }]);
});

// The outcome depends on whether some account can take a manual holding. Accounts tracked by
// balance alone can't, so the user is sent to create one that does.
test.each([
  [{ isManual: false }, 'SelectSecurityScreen'],
  [{ isManual: true, manualInvestmentsTrackingMethod: 'balances' }, 'ManualAccountCreationScreen'],
])('where all accounts are like %j, adding a holding begins at %s', async (tracking, routeName) => {
  const { opened } = await show([1], undefined, tracking);
  await fireEvent.press(await screen.findByRole('button', { name: 'Add holding' }));
  expect(opened).toMatchObject([{ routeName }]);
});

// A null benchmark is a choice, unlike a missing one, for which the first test expects the
// default.
test('a choice of no benchmark stays', async () => {
  const { requestsOf } = await show([2], {
    investments: { filters: { dateRangeShortcut: 0, selectedBenchmark: null } },
  });
  await screen.findByText('VTI');
  // The benchmarks were requested, so the default was within reach. Without this the next check
  // could pass merely because nothing had loaded.
  expect(requestsOf(Mobile_GetPortfolioBenchmarksDocument)).not.toEqual([]);
  expect(requestsOf(Mobile_GetSecuritiesHistoricalPerformanceDocument)).toEqual([]);
});

// The filter is in the store from the start, and `tracking` gives the one account the same id, 7,
// so at first the filter is valid.
test('a filter by an account that is closed gives way to the whole portfolio', async () => {
  const { store, requestsOf, setAnswer } = await show(
    [2],
    { investments: { filters: { dateRangeShortcut: 0, accounts: [{ value: '7', title: 'IRA' }] } } },
    { id: '7' },
  );
  await screen.findByText('VTI');
  // Establishes that the filter was applied before the account is closed.
  expect(requestsOf(GET_HOLDINGS_LIST).at(-1)).toMatchObject({ portfolioInput: { accountIds: ['7'] } });

  // As when a partner closes it.
  setAnswer(answer(GET_INVESTMENTS_ACCOUNTS, { accounts: [{ id: '7', deactivatedAt: '2026-01-31' }, { id: '8' }] }));
  // The new answer is not seen until the change is announced, which makes the screen ask again.
  await act(() => announceChanges('accounts'));
  // `toEqual` ignores undefined fields, so an `accountIds` left undefined passes as well.
  await waitFor(() => expect(requestsOf(GET_HOLDINGS_LIST).at(-1)?.portfolioInput).toEqual({}));
  // The filter must leave the store too, not just the request.
  expect(getInvestmentFilters(store.getState()).accounts).toEqual([]);
});

test('privacy mode leaves no figure in the clear', async () => {
  await show([2], { persistentUi: { isPrivacyMode: true } });
  await screen.findByText('VTI');
  expect(textsLike(/shares$/)).toEqual(['*** shares', '*** shares']);
  expect(screen.getAllByText('$**** (**%)')).toHaveLength(2);
  // Sweeps the whole screen for a dollar sign before a digit or a digit before a percent sign, so
  // a figure outside the rows above is caught too.
  expect(screen.queryByText(/\$\d|\d%/)).toBeNull();
});

// With no accounts at all there is nothing to add a holding to, so just adding an account is
// offered.
test.each([
  [[], false],
  [[0, 0], true],
])('accounts with %j holdings get the invitation; it offers to add a holding: %p', async (counts, offersHolding) => {
  await show(counts);
  await screen.findByText('Add account');
  // `queryByText` gives null for an absent text, where the other queries would throw.
  expect(screen.queryByText('Add holding') !== null).toBe(offersHolding);
});
