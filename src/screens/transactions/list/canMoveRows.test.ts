/*
 * Puts canMoveRows through a table of changes: edits with and without a date or amount, a
 * deletion, another topic, and a change that names no mutation.
 */
import type { Topic } from '@common/rules/topics';
import { canMoveRows } from './canMoveRows';

const topics: Topic[] = ['transactions'];

// An amount of 0 must count as an edit of the amount, so truthiness won't do.
test.each([
  [{ topics, mutation: 'updateTransaction', variables: { input: { date: '2025-01-05' } } }, true],
  [{ topics, mutation: 'updateTransaction', variables: { input: { amount: 0 } } }, true],
  [{ topics, mutation: 'updateTransaction', variables: { input: { notes: 'Lunch' } } }, false],
  [{ topics, mutation: 'deleteMerchant', variables: { merchantId: 'a' } }, true],
  [{ topics: ['tags'] as Topic[], mutation: 'createTransactionTag', variables: { input: {} } }, false],
  [{ topics }, true],
])('%j: %s', (change, expected) => {
  expect(canMoveRows(change)).toBe(expected);
});
