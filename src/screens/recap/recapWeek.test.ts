import { calculateRecapDateRange, getRecapFormattedDateRange } from './recapWeek';

afterEach(() => jest.useRealTimers());

test.each([
  ['2026-06-01', '2026-05-24', '2026-05-30', 'May 24th–30th'], // a Monday
  ['2026-06-05', '2026-05-24', '2026-05-30', 'May 24th–30th'],
  ['2026-06-06', '2026-05-24', '2026-05-30', 'May 24th–30th'], // a Saturday is still running
  ['2026-06-07', '2026-05-31', '2026-06-06', 'May 31st–June 6th'],
  ['2026-06-14', '2026-06-07', '2026-06-13', 'June 7th–13th'],
  ['2027-01-03', '2026-12-27', '2027-01-02', 'December 27th–January 2nd'],
])('on %s the last week went from %s to %s: %s', (today, startDate, endDate, text) => {
  jest.useFakeTimers({ now: new Date(`${today}T15:00:00`) });
  expect(calculateRecapDateRange()).toEqual({ startDate, endDate });
  expect(getRecapFormattedDateRange(startDate, endDate)).toBe(text);
});
