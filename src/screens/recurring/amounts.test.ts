/*
 * Checks each label twice, plain and in privacy mode, where amounts are masked and counts stay
 * readable.
 */
import { createTestStore } from '@test/createTestStore';
import { getPendingStatementsLabel, getWidgetDescription } from './amounts';

test.each([
  ['$250.00 total', '$**** total', () => getPendingStatementsLabel({ total: -250, count: 1 })],
  [
    '1 / 1 statement pending',
    '1 / 1 statement pending',
    () => getPendingStatementsLabel({ count: 1, pendingAmountCount: 1 }),
  ],
  ['$120 remaining due', '$**** remaining due', () => getWidgetDescription(-120)],
  ['$0 remaining due', '$**** remaining due', () => getWidgetDescription(undefined)],
])('%s, and %s in privacy mode', (plain, masked, format) => {
  // The rows pass functions instead of strings, so the label is formatted after each new store is
  // in place.
  createTestStore();
  expect(format()).toBe(plain);
  createTestStore({ persistentUi: { isPrivacyMode: true } });
  expect(format()).toBe(masked);
});
