/*
 * Checks that the detail screen loads its record again when a change to transactions is announced.
 */
import { act, screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { announceChanges } from '@/lib/graphQl/changes';
import { GOAL_RECONCILIATION_TRANSACTION_INFO_QUERY } from '../shared/documents';
import { ReconciliationDetailScreen } from './ReconciliationDetailScreen';

/**
 * The id stays the same, so only the amount tells the two answers apart.
 */
const toAnswer = (amount: number) =>
  answer(GOAL_RECONCILIATION_TRANSACTION_INFO_QUERY, {
    goalReconciliationTransactionInfo: { id: '1', amount, spendingTransactions: [] },
  });

test('what a transfer covers follows its transactions, which open from here', async () => {
  // Starts at 120; the 90 set later can appear only through a new request.
  const { setAnswer } = await renderWithApp(<ReconciliationDetailScreen recordId="1" />, { answers: [toAnswer(120)] });
  expect(await screen.findByText('$120.00')).toBeOnTheScreen();
  setAnswer(toAnswer(90));
  await act(() => Promise.resolve(announceChanges('transactions')));
  expect(await screen.findByText('$90.00')).toBeOnTheScreen();
});
