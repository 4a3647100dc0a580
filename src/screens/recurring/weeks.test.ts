/*
 * Checks the number of weeks and the outer cells of a month's grid, for months of four, five and
 * six rows.
 */
import { parseISODate, toISODate } from '@common/lib/dates';
import { getCellDateForWeekWithSundayStart, getNumRowsForWeekWithSundayStart } from './weeks';

// March 2025 begins on a Saturday and ends on a Monday, which stretches it to six rows.
test.each([
  // month, rows, first cell, last cell
  ['2026-02-01', 4, '2026-02-01', '2026-02-28'],
  ['2025-03-01', 6, '2025-02-23', '2025-04-05'],
  ['2025-06-01', 5, '2025-06-01', '2025-07-05'],
  ['2026-11-01', 5, '2026-11-01', '2026-12-05'],
])('the month of %s has %d weeks, from %s to %s', (month, rows, first, last) => {
  const start = parseISODate(month);
  expect(getNumRowsForWeekWithSundayStart(start, start.endOf('month'))).toBe(rows);
  expect(toISODate(getCellDateForWeekWithSundayStart(start, 0, 0))).toBe(first);
  expect(toISODate(getCellDateForWeekWithSundayStart(start, rows - 1, 6))).toBe(last);
});
