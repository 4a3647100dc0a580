/*
 * Checks the three exported label functions for charts: whether points count as categories, how a
 * label reads in full and cut, and when a line's days become months.
 */
import { formatLongSpan, formatXAxisWithCategory, getIsCategoryChart } from './chartLabels';

const CATEGORIES = [
  { name: 'Groceries', icon: '🍏' },
  { name: 'Coffee Shops', icon: '☕' },
];

const chartOf = (...labels: string[]) => labels.map((label) => ({ label, values: [1] }));

// One match of two points is enough, since 1 × 2 ≥ 2. Names match by exact case, so "groceries"
// misses and 1 × 2 < 3.
test.each([
  [[], false],
  [['Groceries', 'Rent'], true],
  [['Groceries', 'Rent', 'groceries'], false],
])('a chart of %j names categories: %s', (labels, isCategoryChart) => {
  expect(getIsCategoryChart(chartOf(...labels), CATEGORIES)).toBe(isCategoryChart);
});

// "Coffee Shops" has 12 characters, so its short form keeps 10 and adds the ellipsis. Days are
// never cut.
test.each([
  // label, in a category chart, long, short
  ['Groceries', true, '🍏 Groceries', '🍏'],
  ['Groceries', false, 'Groceries', 'Groceries'],
  ['Coffee Shops', false, 'Coffee Shops', 'Coffee Sho…'],
  ['Everything else', true, 'Everything else', 'Everything…'],
  ['2026-03-02', true, 'Mar 2', 'Mar 2'],
  ['2026-03-02T10:00', false, '2026-03-02T10:00', '2026-03-02…'],
  ['', true, '', ''],
])('%s reads %s', (label, isCategoryChart, long, short) => {
  expect(formatXAxisWithCategory(label, isCategoryChart, CATEGORIES)).toBe(long);
  expect(formatXAxisWithCategory(label, isCategoryChart, CATEGORIES, true)).toBe(short);
});

// Two years pass the limit of 300 days, one month doesn't. "Rent" is no day, so no formatter comes
// back.
test.each([
  ['2024-12-27', '2026-12-27', 'Dec ’24'],
  ['2026-11-27', '2026-12-27', undefined],
  ['Rent', '2026-12-27', undefined],
])('a line from %s to %s begins at %s', (first, last, label) => {
  expect(formatLongSpan(chartOf(first, last))?.(first)).toBe(label);
});
