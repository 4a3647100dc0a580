/*
 * Checks that only income gets a plus sign and that privacy mode masks the digits but not that
 * sign, using a new store for each mode.
 */
import { createTestStore } from '@test/createTestStore';
import { formatTransactionAmount } from './transactionAmounts';

test.each([
  [12, '+$12.00', '+$****'],
  [-12, '$12.00', '$****'],
  [0, '$0.00', '$****'],
])('%d is shown as %s, and as %s in privacy mode', (amount, plain, masked) => {
  createTestStore();
  expect(formatTransactionAmount(amount)).toBe(plain);
  createTestStore({ persistentUi: { isPrivacyMode: true } });
  expect(formatTransactionAmount(amount)).toBe(masked);
});
