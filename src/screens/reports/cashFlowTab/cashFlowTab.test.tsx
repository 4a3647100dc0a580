/*
 * Tests the cash flow tab as a user meets it: it is rendered with prepared answers to its queries,
 * bars and nodes are pressed, and the figures, requests and opened screens are checked. A small
 * wrapper holds the view state, since the tab keeps none itself. The helpers give amounts as the
 * server does, with spending at 0 or below, while the screen shows it positive. One test skips
 * rendering and calls the function that makes the bars.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { createNavigationRoute, registerRoute } from '@/navigation/createNavigationRoute';
import { BUSINESSES_FLAG } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import {
  CategoryGroupType,
  Mobile_GetTransactionsListDocument,
  TransactionVisibility,
  type TransactionFilterInput,
} from '@common/generated/graphql';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { REPORTS_QUERY } from '../documents';
import { DEFAULT_CASH_FLOW_VIEW_STATE, type CashFlowChartMode } from '../saved/viewState';
import { BUSINESS_REPORT_QUERY } from '../useBusinessReport';
import { GET_CASH_FLOW_BY_ENTITY_QUERY } from '../useCashFlowBreakdownData';
import { CashFlowTab } from './CashFlowTab';
import { makeCashFlowBars } from './useCashFlowBarChartData';

// Gives the press on a category a route to open; its screen renders nothing, as only the route's
// name and props are checked.
registerRoute(createNavigationRoute(() => null, { routeName: 'CategoryDetailContainer' }));

const RANGE = { startDate: '2025-10-01', endDate: '2025-11-30' };

/**
 * Spending is passed in negative, so the savings are a plain sum: 500 and -200 leave 300. The rate
 * is a fixed 0.5 and doesn't follow from the amounts.
 */
const summarize = (sumIncome: number, sumExpense: number) => ({
  summary: { sumIncome, sumExpense, savings: sumIncome + sumExpense, savingsRate: 0.5, sum: sumIncome + sumExpense },
});
const group = { id: '1', name: 'Home', type: CategoryGroupType.EXPENSE };
const category = { id: '7', name: 'Rent', icon: '🏠', group };

const NO_TRANSACTIONS = answer(Mobile_GetTransactionsListDocument, { allTransactions: { totalCount: 0, results: [] } });
/**
 * Answers by the start date it is asked for, which is how a test sees that a tapped bar changed
 * the request. November alone gives 500 and -200; other starts give 1400 and -500, the sum of the
 * two months used below.
 */
const BREAKDOWN = answer(GET_CASH_FLOW_BY_ENTITY_QUERY, ({ filters }) => ({
  byCategory: [{ groupBy: { category }, summary: { sum: -200 } }],
  byCategoryGroup: [],
  byMerchant: [],
  summary: [filters.startDate === '2025-11-01' ? summarize(500, -200) : summarize(1400, -500)],
}));

/**
 * Merges each change into the state, as the tab sends only the fields that changed.
 */
function Tab({ filters, chartMode }: { filters: TransactionFilterInput; chartMode: CashFlowChartMode }) {
  const [viewState, setViewState] = useState({ ...DEFAULT_CASH_FLOW_VIEW_STATE, chartMode });
  return (
    <CashFlowTab
      filters={filters}
      viewState={viewState}
      onChangeViewState={(changes) => setViewState({ ...viewState, ...changes })}
    />
  );
}

/**
 * The empty list of transactions is included here, so a test names just the answers it is about.
 * The state stands after the options and therefore can't be overridden by them.
 */
const renderTab = (chartMode: CashFlowChartMode, options: AppOptions, filters: TransactionFilterInput = RANGE) =>
  renderWithApp(<Tab chartMode={chartMode} filters={filters} />, {
    ...options,
    answers: [NO_TRANSACTIONS, ...(options.answers ?? [])],
    state: { accounts: { hasAddedAccounts: true } },
  });

// The rows come newest first and today is the last day of November: December drops out, the other
// two turn round, and -20 becomes 20.
test('periods that lie ahead have no bar, and spending counts positive', () => {
  const rows = ['2025-12-01', '2025-11-01', '2025-10-01'].map((date) => ({ groupBy: { date }, ...summarize(50, -20) }));
  // Only the fields that the chart reads.
  const bars = makeCashFlowBars(rows as never, '2025-11-30');
  expect(bars.map(({ startDate, expense }) => [startDate, expense.amount])).toEqual([
    ['2025-10-01', 20],
    ['2025-11-01', 20],
  ]);
});

test('a tapped bar narrows the figures to its period, and a second tap widens them again', async () => {
  const bars = answer(REPORTS_QUERY, {
    reports: [
      { groupBy: { date: '2025-11-01' }, ...summarize(500, -200) },
      { groupBy: { date: '2025-10-01' }, ...summarize(900, -300) },
    ],
  });
  await renderTab('changes', { answers: [bars, BREAKDOWN] });
  expect(await screen.findByText('Rent')).toBeOnTheScreen();
  expect(screen.getAllByText('$1,400')[0]).toBeOnTheScreen();

  // The bar is found by its accessible name, which holds the income of its period.
  const bar = await screen.findByRole('button', { name: /income \$500/ });
  await fireEvent.press(bar);
  await waitFor(() => expect(screen.getAllByText('$500')[0]).toBeOnTheScreen());
  // The selection also appears as a chip that can be cleared.
  expect(screen.getByRole('button', { name: 'Clear filter Nov 2025' })).toBeOnTheScreen();
  await fireEvent.press(bar);
  await waitFor(() => expect(screen.getAllByText('$1,400')[0]).toBeOnTheScreen());
});

// The range begins and ends within a month. The December bar is therefore cut to the 27th to the
// 31st and opens a list of just those days, while January lies whole in the range and opens the
// category's own screen. Without a tapped bar, the days are those of the full range.
test.each([
  [/^December 2025.* income \$500/, { startDate: '2025-12-27', endDate: '2025-12-31' }, 'FigureTransactionsScreen'],
  [/^January 2026.* income \$900/, { startDate: '2026-01-01' }, 'CategoryDetailContainer'],
  [undefined, { startDate: '2025-12-27', endDate: '2026-02-10' }, 'FigureTransactionsScreen'],
])('what stands under the bar %s opens to the same days', async (bar, days, screenName) => {
  const bars = answer(REPORTS_QUERY, {
    reports: [
      { groupBy: { date: '2025-12-01' }, ...summarize(500, -200) },
      { groupBy: { date: '2026-01-01' }, ...summarize(900, -300) },
    ],
  });
  const range = { startDate: '2025-12-27', endDate: '2026-02-10' };
  const { opened, requestsOf } = await renderTab('changes', { answers: [bars, BREAKDOWN] }, range);
  if (bar) await fireEvent.press(await screen.findByRole('button', { name: bar }));
  // Waits for the request with the narrowed days before pressing, since the row could otherwise
  // still belong to the days before the tap.
  await waitFor(() => expect(requestsOf(GET_CASH_FLOW_BY_ENTITY_QUERY).at(-1)?.filters).toMatchObject(days));
  await fireEvent.press(await screen.findByText('Rent'));
  // The default lets a press that opened nothing fail at the check of the route's name, and not
  // while unpacking.
  const [{ routeName, props } = {}] = opened;
  expect(routeName).toBe(screenName);
  expect(props).toMatchObject(
    screenName === 'FigureTransactionsScreen' ? { filters: { ...days, categories: ['7'] } } : days,
  );
});

// The months from May to August earn 0, 0, 0 and 500. Two bars remain: July, the one before the
// first money, and August.
test('the bars begin one period before the first money', async () => {
  const rows = [0, 0, 0, 500].map((income, index) => ({
    groupBy: { date: `2025-0${index + 5}-01` },
    ...summarize(income, 0),
  }));
  await renderTab('changes', { answers: [answer(REPORTS_QUERY, { reports: rows }), BREAKDOWN] });
  expect(await screen.findAllByRole('button', { name: /: income / })).toHaveLength(2);
});

// The failed report must not be mistaken for one without money, so no "$0" may be on the screen
// until the second try brings the -200, shown as $200.
test('a report that failed offers another try, and shows no zeros', async () => {
  const { setAnswer } = await renderTab('flow', { answers: [answer(REPORTS_QUERY, new Error('Down'))] });
  const retry = await screen.findByRole('button', { name: /again/i });
  expect(screen.queryByText('$0')).toBeNull();

  setAnswer(
    answer(REPORTS_QUERY, {
      reports: [{ groupBy: { category, categoryGroup: group }, ...summarize(0, -200) }],
      aggregates: [summarize(0, -200)],
    }),
  );
  await fireEvent.press(retry);
  expect(await screen.findByText('$200')).toBeOnTheScreen();
});

// Bars and breakdown come from separate queries. Both fail first and one press must restore both;
// after that only the breakdown fails, for the period of the tapped bar, and must offer its own
// retry.
test('one more try brings back the bars and the figures, and figures that fail alone say so', async () => {
  const bars = answer(REPORTS_QUERY, { reports: [{ groupBy: { date: '2025-11-01' }, ...summarize(500, -200) }] });
  const noBreakdown = answer(GET_CASH_FLOW_BY_ENTITY_QUERY, new Error('Down'));
  const { setAnswer } = await renderTab('changes', {
    answers: [answer(REPORTS_QUERY, new Error('Down')), noBreakdown],
  });
  const retry = await screen.findByRole('button', { name: /again/i });

  setAnswer(bars);
  setAnswer(BREAKDOWN);
  await fireEvent.press(retry);
  const bar = await screen.findByRole('button', { name: /income \$500/ });
  expect(await screen.findByText('Rent')).toBeOnTheScreen();

  setAnswer(noBreakdown);
  await fireEvent.press(bar);
  expect(await screen.findByRole('button', { name: /again/i })).toBeOnTheScreen();
});

// The same flag is on in both cases, so the filter alone decides which query is sent. A set with
// only the unassigned ones asks for the ordinary report.
test.each([
  ['with a business, each flows by itself', RANGE, true],
  ['the household alone flows plainly', { ...RANGE, businessEntitySet: { includeUnassigned: true } }, false],
])('%s', async (_case, filters, isByBusiness) => {
  const { requestsOf } = await renderTab('flow', { flags: { [BUSINESSES_FLAG]: 'on' } }, filters);
  await waitFor(() => expect(requestsOf(isByBusiness ? BUSINESS_REPORT_QUERY : REPORTS_QUERY)).not.toEqual([]));
  // Counted with a query that accepts no match, as the household alone must show none.
  expect(screen.queryAllByText('Net cash flow')).toHaveLength(isByBusiness ? 1 : 0);
});

// With 200 spent and no income, the flow needs another source, and that may be named only if the
// filters leave the picture complete. An empty list of accounts doesn't narrow anything and still
// shows the node; one account or hidden transactions alone leave it out.
test.each([
  ['a whole month', { accounts: [], transactionVisibility: TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY }, 1],
  ['one account', { accounts: ['9'] }, 0],
  ['hidden transactions', { transactionVisibility: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY }, 0],
])('the flow of %s says what came from savings, if that can be known', async (_case, filters, count) => {
  const report = answer(REPORTS_QUERY, {
    reports: [{ groupBy: { category, categoryGroup: group }, ...summarize(0, -200) }],
    aggregates: [summarize(0, -200)],
  });
  await renderTab('flow', { answers: [report] }, { ...RANGE, ...filters });
  // The rent must be there first: before the flow is drawn, a count of 0 would pass for the wrong
  // reason.
  expect(await screen.findByRole('button', { name: /^🏠 Rent/ })).toBeOnTheScreen();
  expect(screen.queryAllByRole('button', { name: /^Savings or credit/ })).toHaveLength(count);
});
