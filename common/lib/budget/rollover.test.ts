/*
 * Checks, for each frequency, the months between due dates and the monthly amount that follows.
 * The rows include a half rounded up (125 / 2 gives 63), a balance above the target and
 * frequencies without a month count.
 */
import { getRolloverMonthsFromFrequency, getRolloverSuggestedBudgetAmount } from './rollover';

test.each([
  // frequency, months, target, starting balance, suggestion
  ['monthly', 1, 300, 0, 300],
  ['every_2_months', 2, 1000, 100, 450],
  ['every_2_months', 2, 125, undefined, 63],
  ['every_12_months', 12, 600, 1200, -50],
  ['every_2_years', 0, 1000, 0, undefined],
  ['variable', 0, 1000, 0, undefined],
])('%s comes every %d months, and %d less %s takes %s a month', (frequency, months, target, balance, suggestion) => {
  expect(getRolloverMonthsFromFrequency(frequency)).toBe(months);
  expect(getRolloverSuggestedBudgetAmount(frequency, target, balance)).toBe(suggestion);
});
