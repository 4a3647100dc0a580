import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { Mobile_GetTransactionsListDocument, CategoryGroupType } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { REPORTS_QUERY } from './documents';
import { ReportsScreen } from './ReportsScreen';
import { makeReport, makeRow } from './tabs/reports.fixtures';

jest.useFakeTimers({ now: new Date('2026-04-15T12:00:00') });

const categoryRow = (id: string, name: string, spent: number, count: number) =>
  makeRow(
    { category: { id, name, icon: '', group: { id: 'food', type: CategoryGroupType.EXPENSE } } },
    { sum: -spent, sumExpense: -spent, count, largest: -spent },
  );

const spending = (groceries = 300) =>
  answer(REPORTS_QUERY, ({ groupBy }) =>
    makeReport(
      groupBy ? [categoryRow('groceries', 'Groceries', groceries, 3), categoryRow('coffee', 'Coffee', 40.5, 8)] : [],
    ),
  );

const NO_TRANSACTIONS = answer(Mobile_GetTransactionsListDocument, { allTransactions: { totalCount: 0, results: [] } });

async function showSpending(report = spending()) {
  const app = await renderWithApp(<ReportsScreen />, {
    state: { accounts: { hasAddedAccounts: true } },
    answers: [report, NO_TRANSACTIONS],
  });
  await fireEvent.press(screen.getByText('Spending'));
  return app;
}

test('a press on the legend narrows the figures and the transactions, without asking for another report', async () => {
  const { requestsOf } = await showSpending();
  await screen.findByText('Total spending');
  expect(screen.getByText('$340.50')).toBeOnTheScreen();
  const reportCount = requestsOf(REPORTS_QUERY).length;

  await fireEvent.press(screen.getByText('Coffee'));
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

test('an edit elsewhere shows in the open report', async () => {
  const { setAnswer } = await showSpending();
  await screen.findByText('$340.50');
  setAnswer(spending(500));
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
