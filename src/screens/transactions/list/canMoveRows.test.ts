import { canMoveRows } from './canMoveRows';

test.each([
  ['Mobile_UpdateTransactionDetailScreen', { date: '2025-01-05' }, true],
  ['Mobile_UpdateTransactionDetailScreen', { amount: 0 }, true],
  ['Mobile_UpdateTransactionDetailScreen', { notes: 'Lunch' }, false],
  ['Common_SplitTransactionMutation', {}, true],
  ['Common_BulkUpdateTransactionsMutation', undefined, true],
])('%s with %j: %s', (operationName, input, expected) => {
  expect(canMoveRows({ operationName, variables: { input } })).toBe(expected);
});
