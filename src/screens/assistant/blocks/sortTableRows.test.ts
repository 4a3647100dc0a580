/*
 * Sorts one-column tables of text cells both ways, to show which texts compare as numbers or
 * months and which as plain text.
 */
import { sortTableRows } from './sortTableRows';

const rowsOf = (...texts: string[]) => texts.map((value) => [{ type: 'text', value }]);

// No case holds equal values, so the descending order is the exact reverse. "7-Eleven" counts as
// 7, not -7, as its hyphen follows the digit.
test.each([
  ['amounts', ['+$1,200.50', '-$3.00', '$20', '−$40.10', '+$658'], ['−$40.10', '-$3.00', '$20', '+$658', '+$1,200.50']],
  ['percentages', ['12%', '-3.5%', '7%'], ['-3.5%', '7%', '12%']],
  ['ISO dates', ['2026-03-01', '2025-12-31', '2026-02-28'], ['2025-12-31', '2026-02-28', '2026-03-01']],
  ['months', ['Mar 2026', 'December 2025', 'Jan 2026'], ['December 2025', 'Jan 2026', 'Mar 2026']],
  ['a hyphen behind the digits', ['7-Eleven', '3-Day Café'], ['3-Day Café', '7-Eleven']],
  ['words', ['Travel', 'Café', 'Groceries'], ['Café', 'Groceries', 'Travel']],
])('%s', (_, texts, sorted) => {
  expect(sortTableRows(rowsOf(...texts), 0, 'asc')).toEqual(rowsOf(...sorted));
  expect(sortTableRows(rowsOf(...texts), 0, 'desc')).toEqual(rowsOf(...sorted.toReversed()));
});

// "5" and "5.0" both read as 5 and tie. The row without a cell has no number, so it compares by
// text.
test('equal rows keep their order, and a missing cell counts as an empty text', () => {
  const [first = [], second = [], short = []] = [...rowsOf('5', '5.0'), []];
  expect(sortTableRows([first, second, short], 0, 'desc')).toEqual([first, second, short]);
});
