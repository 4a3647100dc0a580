/*
 * Compares the finished text across styles, notations and sign settings, including values at the
 * edge of rounding: 999,990 must read 1M, not 1,000K, and a tiny negative amount must lose its
 * minus.
 */
import { formatNumberValue, type NumberFormat } from './formatNumberValue';

test.each<[number, NumberFormat, string]>([
  [935.4, { style: 'currency' }, '$935.40'],
  [-2430000, { style: 'currency', notation: 'compact' }, '-$2.4M'],
  [999_990, { notation: 'compact' }, '1M'],
  [0.145, { style: 'percent' }, '14.5%'],
  [0.0241, { style: 'percent', signDisplay: 'always' }, '+2.41%'],
  [-0.001, { style: 'currency', signDisplay: 'exceptZero' }, '$0.00'],
  [-1234567.89, { signDisplay: 'never' }, '1,234,567.89'],
])('%d as %j reads %s', (value, format, text) => {
  expect(formatNumberValue(value, format)).toBe(text);
});
