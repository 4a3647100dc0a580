/*
 * Compares listOccurrences with days written out by hand, and then with itself, asked day by day.
 * Both tests stay within 2026, while the schedules may begin years earlier or after it.
 */
import { FREQUENCIES, listOccurrences, type Frequency } from './occurrences.ts';

const YEAR = ['2026-01-01', '2026-12-31'] as const;

// A yearly bill from 29 February falls on the 28th here, as 2026 has no 29th. Four weeks after
// 2025-12-31 is 01-28, and a base date in 2027 leaves the year empty.
test.each<[frequency: Frequency, baseDate: string, dayOfTheMonth: number | null, days: string]>([
  ['weekly', '2026-11-27', null, '11-27 12-04 12-11 12-18 12-25'],
  ['biweekly', '2026-11-06', null, '11-06 11-20 12-04 12-18'],
  ['four_weekly', '2025-12-31', null, '01-28 02-25 03-25 04-22 05-20 06-17 07-15 08-12 09-09 10-07 11-04 12-02 12-30'],
  ['semimonthly_start_mid', '2026-10-02', null, '10-15 11-01 11-15 12-01 12-15'],
  ['semimonthly_mid_end', '2026-10-31', null, '10-31 11-15 11-30 12-15 12-31'],
  // The 31st comes back after each short month.
  ['monthly', '2025-08-31', null, '01-31 02-28 03-31 04-30 05-31 06-30 07-31 08-31 09-30 10-31 11-30 12-31'],
  // A day of its own counts from the base month, and not before the base date.
  ['monthly', '2026-10-20', 5, '11-05 12-05'],
  ['bimonthly', '2024-08-31', null, '02-28 04-30 06-30 08-31 10-31 12-31'],
  ['quarterly', '2025-11-30', null, '02-28 05-30 08-30 11-30'],
  ['four_month', '2026-02-10', 28, '02-28 06-28 10-28'],
  ['semiyearly', '2020-03-31', null, '03-31 09-30'],
  ['yearly', '2024-02-29', null, '02-28'],
  ['monthly', '2027-01-01', null, ''],
])('%s from %s, on day %s, falls on %s in 2026', (frequency, baseDate, dayOfTheMonth, days) => {
  expect(
    listOccurrences({ frequency, baseDate, dayOfTheMonth }, ...YEAR)
      .map((day) => day.slice(5))
      .join(' '),
  ).toBe(days);
});

test('any two days of a year tell the same as the whole year', () => {
  for (const frequency of FREQUENCIES) {
    const schedule = { frequency, baseDate: '2025-12-31' };
    // Days past the end of January roll over into the next months.
    const days = Array.from({ length: 365 }, (_, day) =>
      new Date(Date.UTC(2026, 0, 1 + day)).toISOString().slice(0, 10),
    );
    // A range of one day has to find its place from the base date by itself, so a wrong first step
    // shows up as a missing or additional day.
    expect(days.flatMap((day) => listOccurrences(schedule, day, day))).toEqual(listOccurrences(schedule, ...YEAR));
  }
});
