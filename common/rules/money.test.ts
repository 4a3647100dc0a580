/*
 * Covers noise, halves, signs and large amounts; toBe tells -0 from 0.
 */
import { roundToCents } from './money.ts';

test.each([
  [19.99, 1999],
  [1.005, 101],
  [-1.005, -101],
  [0.1 + 0.2, 30],
  [-0.001, 0],
  [9_999_999_999.99, 999_999_999_999],
])('%d is %d cents', (dollars, cents) => {
  expect(roundToCents(dollars)).toBe(cents);
});
