import { findPeriod } from './findPeriod.ts';

const tellDays = ({ startDate, endDate } = {} as { startDate?: string; endDate?: string }) =>
  startDate && `${startDate} to ${endDate}`;

test.each([
  // On some day, a time is the latest of its name, and for what is still to come the next one.
  ['2026-12-27', 'this week', '2026-12-21 to 2026-12-27', '2026-12-28 to 2027-01-03'],
  ['2026-07-31', 'this month', '2026-07-01 to 2026-07-31'],
  ['2026-07-31', 'until the end of the month', '2026-07-01 to 2026-07-31', '2026-07-31 to 2026-07-31'],
  ['2026-03-04', 'this weekend', '2026-02-28 to 2026-03-01', '2026-03-07 to 2026-03-08'],
  ['2026-12-27', 'last christmas', '2025-12-24 to 2025-12-26'],
  ['2027-01-02', 'last christmas', '2026-12-24 to 2026-12-26'],
  ['2026-12-27', 'winter', '2025-12-01 to 2026-02-28', '2026-12-01 to 2027-02-28'],
  ['2026-12-27', 'this winter', '2026-12-01 to 2027-02-28'],
  ['2026-12-27', 'november to january', '2025-11-01 to 2026-01-31', '2026-11-01 to 2027-01-31'],
  ['2026-12-27', 'december 28 to the 3rd', '2025-12-28 to 2026-01-03', '2026-12-28 to 2027-01-03'],
  ['2026-12-27', 'between now and new years', '2026-12-27 to 2026-12-31'],
  ['2026-12-27', 'the summer before last', '2025-06-01 to 2025-08-31'],
  ['2028-02-29', 'feb 29', '2028-02-29 to 2028-02-29'],
])('on %s, “%s” is %s', (today, text, expected, coming = expected) => {
  const { period } = findPeriod(text.split(' '), 0, today) ?? {};
  expect([tellDays(period), tellDays(period?.coming ?? period)]).toEqual([expected, coming]);
});
