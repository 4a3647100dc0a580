/*
 * Runs each formatter twice against fresh test stores, first with privacy mode off and then with
 * it on. The same function must give the plain text and then the mask, so the mode has to be read
 * per call, not at import.
 */
import { createTestStore } from '@test/createTestStore';

import { formatCurrency, formatMoney } from './formatCurrency';
import { formatPercentNoDecimals, formatPercentOfTotal, formatThousands, pluralize } from './formatNumbers';

test.each([
  ['$12.00', '$****', () => formatCurrency(12)],
  ['+$12.00', '$****', () => formatMoney(12, { showPlus: true })],
  ['50%', '**.*%', () => formatPercentNoDecimals(0.5)],
  ['13%', '**.*%', () => formatPercentOfTotal(25, 200)],
  ['1,200', '****', () => formatThousands(1200)],
  ['3 transactions', '**** transactions', () => pluralize('transaction', 3, { inclusive: true })],
])('%s reads %s in privacy mode', (plain, masked, format) => {
  createTestStore();
  expect(format()).toBe(plain);
  createTestStore({ persistentUi: { isPrivacyMode: true } });
  expect(format()).toBe(masked);
});
