/*
 * Checks which toast a bulk update opens, against prepared answers to the update mutation and the
 * count query. A shared helper renders the hook, runs one update that hides or shows, and hands
 * back the last toast with the dismiss callback. The cases cover refused writes, hiding without an
 * undo, and unhiding when some transactions stay hidden.
 */
import { renderHook } from '@testing-library/react-native';
import { TransactionVisibility } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { BULK_UPDATE_TRANSACTIONS_MUTATION, COUNT_TRANSACTIONS_QUERY } from './documents';
import { useBulkTransactionOperations, type BulkSelection } from './useBulkTransactionOperations';

/**
 * With this filter the selection may hold transactions that were hidden before the write.
 */
const WITH_HIDDEN = { filters: { transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS } };

/**
 * Starts from three ids picked by hand and a write that changes three. `selection` and `payload`
 * override just the parts that a case is about.
 */
async function update(hide: boolean, selection: Partial<BulkSelection>, payload = {}) {
  const { wrapper } = await createTestApp({
    answers: [
      answer(BULK_UPDATE_TRANSACTIONS_MUTATION, {
        bulkUpdateTransactions: { success: true, affectedCount: 3, ...payload },
      }),
      answer(COUNT_TRANSACTIONS_QUERY, { allTransactions: { totalCount: 1 } }),
    ],
  });
  const open = jest.fn<void, [{ title?: unknown; description?: unknown; actions?: unknown }]>();
  const onDismiss = jest.fn();
  const { result } = await renderHook(
    () =>
      useBulkTransactionOperations({
        ...{
          selectedTransactionIds: ['a', 'b', 'c'],
          excludedTransactionIds: [],
          selectedCount: 3,
          isAllSelected: false,
        },
        ...selection,
        onSuccess: jest.fn(),
        onDismiss,
        useToastResult: { open, close: jest.fn() },
      }),
    { wrapper },
  );
  await result.current.bulkUpdate({ hide });
  return { toast: open.mock.lastCall?.[0], onDismiss };
}

// The second payload keeps `success: true`, so it shows that `errors` alone is enough to fail.
test.each([{ success: false }, { errors: { message: 'No.' } }])('an answer with %j is a failure', async (payload) => {
  const { toast, onDismiss } = await update(true, {}, payload);
  expect(toast?.title).toBe('Something went wrong');
  expect(onDismiss).not.toHaveBeenCalled();
});

test.each([{ isAllSelected: true }, WITH_HIDDEN])(
  'hiding %j has no undo, which could show others too',
  async (selection) => {
    const { toast } = await update(true, selection);
    expect(toast).toMatchObject({ title: 'Moved 3 transactions to Hidden', actions: undefined });
  },
);

test('what an account keeps hidden is not reported as shown', async () => {
  // The write reports 3 and the count query finds 1 still hidden, so 3 - 1 = 2 are reported as
  // shown.
  const { toast } = await update(false, WITH_HIDDEN);
  expect(toast).toMatchObject({
    title: 'Unhid 2 transactions',
    description: "1 transaction is hidden at the account level, so it couldn't be unhidden here.",
  });
});
