/*
 * Covers three small formatting modules together: plain numbers, percentages and plural forms.
 * Each table pairs an input with the exact text expected, including signs, grouping commas and
 * trailing zeros.
 */
import * as numbers from './numbers';
import * as percent from './percent';
import { pluralize } from './pluralize';

// JavaScript itself would print 1e-8 in exponent form, so that row demands the written-out
// decimal. Trailing zeros are dropped, and digits past the limit are rounded: 1.2345678 ends in
// 57.
test.each([
  ['formatThousands', 1234567, '1,234,567'],
  ['formatThousands', -123, '-123'],
  ['formatThousands', -1234.5678, '-1,234.5678'],
  ['formatNumberOptionalDecimals', 1200.001, '1,200'],
  ['formatFiveDecimalPlaces', 1.2345678, '1.23457'],
  ['formatTwelveDecimalPlaces', 123456.1, '123456.1'],
  ['formatTwelveDecimalPlaces', 1e-8, '0.00000001'],
  ['formatTwelveDecimalPlaces', 100, '100'],
] as const)('%s(%d) is %s', (name, value, text) => {
  expect(numbers[name](value)).toBe(text);
});

test('a text without digits is not a number', () => {
  expect(numbers.parseNumber('abc')).toBeNaN();
});

// These calls run while the table is being built, before any test starts, so one that throws stops
// the whole file instead of failing its own row. A tiny negative loses its sign, and a division by
// zero reads "0%".
test.each([
  [percent.formatPercent(0.1234), '12.3%'],
  [percent.formatPercent(-0.00001), '0.0%'],
  [percent.formatPercent(Infinity), '0.0%'],
  [percent.formatPercentNoDecimals(0.25), '25%'],
  [percent.formatPercentTwoDecimals(0.015, { showPlus: true }), '+1.50%'],
  [percent.formatPercentTwoDecimals(-0.015, { showPlus: true }), '-1.50%'],
  [percent.formatPercentThousands(12.345), '1,234.5%'],
  [percent.formatStylePercent(25, 200), '13%'],
  [percent.formatStylePercent(1, 3, 1), '33.3%'],
  [percent.formatStylePercent(5, 0), '0%'],
])('percentage %#: %s', (text, expected) => {
  expect(text).toBe(expected);
});

// The word may be given in singular or plural and is turned to fit the count, with 0 taking the
// plural. "business" must keep its final s for 1, and in a phrase only the last word changes.
test.each([
  ['transaction', 1, {}, 'transaction'],
  ['transaction', 0, {}, 'transactions'],
  ['transactions', 1, {}, 'transaction'],
  ['transactions', 2, {}, 'transactions'],
  ['category', 2, {}, 'categories'],
  ['day', 2, {}, 'days'],
  ['business', 1, {}, 'business'],
  ['business', 2, {}, 'businesses'],
  ['expenses', 1, {}, 'expense'],
  ['business entity', 2, {}, 'business entities'],
  ['is', 2, {}, 'are'],
  ['This', 2, {}, 'These'],
  ['transaction', 1200, { inclusive: true, modifier: 'new' }, '1,200 new transactions'],
])('pluralize(%j, %d, %j) is %j', (word, count, options, text) => {
  expect(pluralize(word, count, options)).toBe(text);
});

// 11, 12 and 13 take "th" despite their last digits, while 21, 22 and 23 follow theirs.
test('days of the month get their endings', () => {
  const days = [1, 2, 3, 4, 11, 12, 13, 21, 22, 23, 30, 31];
  expect(days.map((day) => `${day}${numbers.getOrdinalIndicator(day)}`).join(' ')).toBe(
    '1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 23rd 30th 31st',
  );
});
