/*
 * Runs the whole reports screen against prepared answers and checks what a user sees and which
 * requests go out. `showSpending` renders the app and opens the spending tab; the tests then press
 * the legend, the chart menu or the list of all categories. Screens opened on top are not pressed
 * themselves: their recorded props are read and called. Replacing an answer midway plays the part
 * of data that changed on the server.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { range } from 'es-toolkit';
import type { ChartTooltipScreenProps } from '@/components/charts/tooltip/ChartTooltipScreen';
import { announceChanges } from '@/lib/graphQl/changes';
import { Mobile_GetTransactionsListDocument, CategoryGroupType } from '@common/generated/graphql';
import type { TestState } from '@test/createTestStore';
import { answer, renderWithApp } from '@test/renderWithApp';
import { REPORTS_QUERY } from './documents';
import { ReportsScreen } from './ReportsScreen';
import { makeReport, makeRow } from './tabs/reports.fixtures';

// The expected dates rest on this day, such as the start on 2025-04-15, a year earlier. The time
// has no zone and is read as local, so the day is the same wherever the tests run.
jest.useFakeTimers({ now: new Date('2026-04-15T12:00:00') });

/**
 * `spent` is given as a positive number and negated here, since spending is negative in a report:
 * 40.5 becomes a sum of -40.5.
 */
const categoryRow = (id: string, name: string, spent: number, count: number) =>
  makeRow(
    { category: { id, name, icon: '', group: { id: 'food', type: CategoryGroupType.EXPENSE } } },
    { sum: -spent, sumExpense: -spent, count, largest: -spent },
  );

/**
 * Only a query that groups gets rows. The total is 300 + 40.50 = 340.50 by default, and 540.50
 * with 500 for groceries.
 */
const spending = (groceries = 300) =>
  answer(REPORTS_QUERY, ({ groupBy }) =>
    makeReport(
      groupBy ? [categoryRow('groceries', 'Groceries', groceries, 3), categoryRow('coffee', 'Coffee', 40.5, 8)] : [],
    ),
  );

const NO_TRANSACTIONS = answer(Mobile_GetTransactionsListDocument, { allTransactions: { totalCount: 0, results: [] } });

/**
 * `state` is spread over the default one level deep, so a test that passes `accounts` replaces
 * that default whole.
 */
async function showSpending(report = spending(), state?: TestState) {
  const app = await renderWithApp(<ReportsScreen />, {
    state: { accounts: { hasAddedAccounts: true }, ...state },
    answers: [report, NO_TRANSACTIONS],
  });
  await fireEvent.press(screen.getByText('Spending'));
  return app;
}

test('a press on the legend narrows the figures and the transactions, without asking for another report', async () => {
  const { requestsOf } = await showSpending();
  await screen.findByText('Total spending');
  expect(screen.getByText('$340.50')).toBeOnTheScreen();
  // Counted before the press, so that the last check can show that no report was requested after
  // it.
  const reportCount = requestsOf(REPORTS_QUERY).length;

  await fireEvent.press(screen.getByText('Coffee'));
  // Coffee alone has 8 transactions; together with the 3 for groceries it would be 11.
  await waitFor(() => expect(screen.getByText('Total transactions').parent?.parent).toHaveTextContent(/8$/));
  await waitFor(() =>
    expect(requestsOf(Mobile_GetTransactionsListDocument).at(-1)?.filters).toMatchObject({
      categories: ['coffee'],
      categoryType: 'expense',
      startDate: '2025-04-15',
    }),
  );
  expect(requestsOf(REPORTS_QUERY)).toHaveLength(reportCount);
});

/**
 * The end of `range` is exclusive, so the ranks are 1 to 14. Spending falls with the rank, from
 * 1400 down to 100, which makes a category's number its place by size.
 */
const FOURTEEN = range(1, 15).map((rank) => categoryRow(`c${rank}`, `Category ${rank}`, 1500 - 100 * rank, 1));

/**
 * A query by timeframe needs a date on each row; here they all fall in April 2026.
 */
const spendingOnFourteen = answer(REPORTS_QUERY, ({ groupBy, groupByTimeframe }) => {
  const date = groupByTimeframe ? '2026-04-01' : undefined;
  return makeReport(groupBy ? FOURTEEN.map((row) => ({ ...row, groupBy: { ...row.groupBy, date } })) : []);
});

/**
 * Works only while the pie is the current chart, because the button's name contains the current
 * choice.
 */
async function chooseChart(name: string) {
  await fireEvent.press(await screen.findByRole('button', { name: 'Chart: Pie' }));
  await fireEvent.press(screen.getByRole('button', { name }));
}

// The counts include the closing row "Everything else", so 12 means eleven rows before it.
test.each([
  ['Pie', 12],
  ['Bar', 13],
])('a %s chart keeps in its legend what was chosen in the list of all %d', async (chart, count) => {
  const { opened } = await showSpending(spendingOnFourteen);
  await chooseChart(chart);

  await fireEvent.press(await screen.findByText(`Show all ${count}`));
  const { routeName, props } = opened.at(-1)!;
  const { rows, onSelectIndex } = props as ChartTooltipScreenProps;
  expect(routeName).toBe('ChartTooltipScreen');
  expect(rows).toHaveLength(count);
  expect(rows.at(-1)).toMatchObject({ label: 'Everything else', pressable: false });

  // The index counts from 0, so 8 is the ninth row, Category 9.
  await act(() => onSelectIndex?.(8));
  const chosen = screen.getByRole('button', { name: /^Category 9/, selected: true });
  expect(screen.getAllByRole('button', { name: /^Category \d/ })).toHaveLength(6);
  await fireEvent.press(chosen);
  // Once it is no longer chosen, it leaves the legend too: the choice was what kept it there.
  expect(screen.queryByText('Category 9')).toBeNull();
});

test('each second press on a category takes it away again, but not the month around it', async () => {
  await showSpending(spendingOnFourteen);
  await chooseChart('Bar');
  await fireEvent.press(await screen.findByRole('button', { name: /^April 2026/ }));
  expect(screen.getByRole('button', { name: /^Clear filter Apr 1/ })).toBeOnTheScreen();

  // Choose, take away, choose again. The month's filter is checked at each step, since clearing
  // the category must not clear both.
  for (const selected of [true, false, true]) {
    await fireEvent.press(screen.getByRole('button', { name: /^Category 2/ }));
    expect(screen.getByRole('button', { name: /^Category 2/, selected })).toBeOnTheScreen();
    expect(screen.getByRole('button', { name: /^Clear filter Apr 1/ })).toBeOnTheScreen();
  }
});

test('privacy mode opens the list of all, without an amount or a share', async () => {
  const { opened } = await showSpending(spendingOnFourteen, { persistentUi: { isPrivacyMode: true } });
  await fireEvent.press(await screen.findByText('Show all 12'));
  const { rows } = opened.at(-1)?.props as ChartTooltipScreenProps;
  // The name stays readable; the amount and the share are masked.
  expect(rows[0]).toMatchObject({ label: 'Category 1', formattedValue: '$**** · **.*%' });
});

test('an edit elsewhere shows in the open report', async () => {
  const { setAnswer } = await showSpending();
  await screen.findByText('$340.50');
  setAnswer(spending(500));
  // The new answer has no effect until something asks for it. This announcement is what makes the
  // open report load again.
  announceChanges('transactions');
  expect(await screen.findByText('$540.50')).toBeOnTheScreen();
});

test('a report that fails says so instead of showing figures, and can be tried again', async () => {
  const { setAnswer } = await showSpending(answer(REPORTS_QUERY, new Error('Offline')));
  const retry = await screen.findByText('Try again');
  expect(screen.queryByText('Total spending')).toBeNull();
  setAnswer(spending());
  await fireEvent.press(retry);
  expect(await screen.findByText('$340.50')).toBeOnTheScreen();
});
