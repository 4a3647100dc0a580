/*
 * Checks the wording of a week within one month, across two months and across two years.
 */
import { getRecapFormattedDateRange } from './recapWeek';

test.each([
  ['2026-05-24', '2026-05-30', 'May 24th–30th'],
  ['2026-05-31', '2026-06-06', 'May 31st–June 6th'],
  ['2026-12-27', '2027-01-02', 'December 27th–January 2nd'],
])('the week from %s to %s reads %s', (startDate, endDate, text) => {
  expect(getRecapFormattedDateRange(startDate, endDate)).toBe(text);
});
