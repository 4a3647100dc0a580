/*
 * Checks both edges of a period: its first day counts, its end month doesn't. Without an end
 * month, it stays open for good.
 */
import { isWithinRollover } from './rollovers.ts';

test.each([
  ['2024-12-31', false, false],
  ['2025-01-01', true, true],
  ['2025-03-31', true, true],
  ['2025-04-01', false, true],
])('%s lies in a period until April 2025: %s, and in an open one: %s', (day, isInClosed, isInOpen) => {
  const startMonth = '2025-01-01';
  expect(isWithinRollover({ startMonth, endMonth: '2025-04-01' }, day)).toBe(isInClosed);
  expect(isWithinRollover({ startMonth, endMonth: null }, day)).toBe(isInOpen);
});
