/*
 * Checks how periods are cut from a fixed day, so no result depends on the clock.
 */
import { getDaysOfTimeframe, getLastWeek } from './periods.ts';

// Two quarters without the current one: from January 2024 back one to October 2023, then one more
// to July.
test.each([
  ['day', 1, true, '2024-03-31', '2024-03-31'],
  ['day', 1, false, '2024-03-30', '2024-03-30'],
  ['day', 7, true, '2024-03-24', '2024-03-31'],
  ['day', 7, false, '2024-03-24', '2024-03-30'],
  ['week', 1, true, '2024-03-25', '2024-03-31'],
  ['month', 1, true, '2024-03-01', '2024-03-31'],
  ['month', 1, false, '2024-02-01', '2024-02-29'],
  ['quarter', 2, false, '2023-07-01', '2023-12-31'],
  ['year', 1, true, '2024-01-01', '2024-12-31'],
] as const)('%s × %d, the current one included: %s', (unit, value, includeCurrent, startDate, endDate) => {
  expect(getDaysOfTimeframe({ unit, value, includeCurrent }, '2024-03-31')).toEqual({ startDate, endDate });
});

// A Friday, weekday 5, goes back 12 days to a Sunday; a Sunday counts as 0 and goes back 7.
test.each([
  ['2026-12-25', '2026-12-13', '2026-12-19'],
  ['2026-12-26', '2026-12-13', '2026-12-19'], // a Saturday is still running
  ['2026-12-27', '2026-12-20', '2026-12-26'],
  ['2026-12-28', '2026-12-20', '2026-12-26'],
  ['2027-01-03', '2026-12-27', '2027-01-02'],
])('on %s, the last week went from %s to %s', (today, startDate, endDate) => {
  expect(getLastWeek(today)).toEqual({ startDate, endDate });
});
