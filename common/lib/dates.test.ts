/*
 * Checks the English texts for dates, ranges and elapsed time, and the clamping of a date to a
 * limit. Zone, locale and clock are pinned before the tests run, so the results don't depend on
 * the machine. The tables are evaluated before that, which is why they hold strings and plain
 * durations and leave the creation of dates to the test bodies.
 */
import { DateTime, Settings } from 'luxon';

import {
  formatDateRange,
  formatDateRangeWithRelativeTimeframe,
  isoDateToAbbreviatedMonthRangeAndAbbreviatedYear,
  isoDateToAbbreviatedMonthRangeAndYear,
} from './dateRanges';
import * as dates from './dates';

beforeAll(() => {
  // West of Greenwich, where a day read as UTC midnight slips to the day before; and on a French phone.
  Settings.defaultZone = 'America/Los_Angeles';
  // The expected texts are English, so a formatter that followed the default locale would fail.
  Settings.defaultLocale = 'fr';
  // Noon on March 31 in Los Angeles, the day that "Today" refers to below.
  Settings.now = () => Date.parse('2024-03-31T19:00:00Z');
});

// A quarter starts at the given month, not at its first one. An unknown timeframe reads as month
// and year in both forms.
test.each([
  ['year', '2024', '2024'],
  ['quarter', 'February - March 2024', 'Q1'],
  ['month', 'February 2024', 'Feb'],
  ['week', 'Week of February 1, 2024', 'Feb 1'],
  ['day', 'February 1, 2024', '1'],
  ['decade', 'February 2024', 'February 2024'],
])('a %s reads %j, or %j for short', (timeframe, normal, short) => {
  expect(dates.formatDateForTimeframe('2024-02-01', timeframe)).toBe(normal);
  expect(dates.formatDateForTimeframe('2024-02-01', timeframe, 'short')).toBe(short);
});

// 03:00 UTC on January 1 is still the evening of December 31 in Los Angeles. The same day of
// another year isn't "Today".
test.each([
  ['isoDateToAbbreviatedMonthAndYear', '2024-01', 'Jan ’24'],
  ['isoDateToAbbreviatedMonthDayAndYear', '2024-01-01T03:00:00Z', 'Dec 31, 2023'],
  ['isoDateToAbbreviatedMonthDayAndYear', 'soon', ''],
  ['isoDateToMonthAbbreviationAndDayWithToday', '2024-03-31', 'Today'],
  ['isoDateToMonthAbbreviationAndDayWithToday', '2023-03-31', 'Mar 31'],
] as const)('%s(%j) is %j', (name, isoDate, text) => {
  expect(dates[name](isoDate)).toBe(text);
});

// Units are cut, not rounded: 23 hours and 59 minutes stay 23 hours. The negative duration makes a
// moment 26 hours ahead, which reads as just now.
test.each([
  [{ seconds: 59 }, 'less than a minute', 'Just now'],
  [{ hours: -26 }, 'less than a minute', 'Just now'],
  [{ minutes: 1 }, '1 minute', '1 min ago'],
  [{ hours: 23, minutes: 59 }, '23 hours', '23h ago'],
  [{ days: 9 }, '9 days', '9d ago'],
  [{ months: 3 }, '3 months', '3mo ago'],
  [{ months: 14 }, '1 year', '1y ago'],
])('%j ago is %j, or %j for short', (duration, text, short) => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  const moment = DateTime.now().minus(duration);
  expect([dates.formatRelativeTime(moment), dates.formatRelativeTimeShort(moment)]).toEqual([text, short]);
  now.mockRestore();
});

test.each([
  ['2024-01-05', '2024-02-02', 'Jan 5 - Feb 2, 2024'],
  ['2023-12-05', '2024-02-02', 'Dec 5, 2023 - Feb 2, 2024'],
  ['2024-01-05', '2024-01-05', 'Jan 5, 2024'],
  ['2024-01-05', null, 'Since Jan 5, 2024'],
  [null, '2024-01-05', 'Until Jan 5, 2024'],
  [null, null, 'All time'],
])('from %s to %s reads %j', (start, end, text) => {
  expect(formatDateRange(start, end)).toBe(text);
});

// `includeCurrent` changes the words for a single unit; for several, the count alone is named.
test.each([
  ['day', 7, true, 'Last 7 days'],
  ['day', 1, true, 'Today'],
  ['day', 1, false, 'Yesterday'],
  ['month', 1, true, 'This month'],
  ['month', 1, false, 'Last month'],
  ['quarter', 2, false, 'Last 2 quarters'],
  ['year', 1, true, 'This year'],
] as const)('%s × %d (current: %s) is %j', (unit, value, includeCurrent, text) => {
  expect(formatDateRangeWithRelativeTimeframe(null, null, unit, value, includeCurrent)).toBe(text);
});

// Days don't matter here: January 1 to 31 is one month and is named once.
test.each([
  ['2024-01-01', '2024-03-01', 'Jan - Mar 2024', 'Jan - Mar ’24'],
  ['2023-12-01', '2024-01-31', 'Dec 2023 - Jan 2024', 'Dec ’23 - Jan ’24'],
  ['2024-01-01', '2024-01-31', 'Jan 2024', 'Jan ’24'],
])('the months from %s to %s read %j, or %j for short', (first, last, text, short) => {
  expect(isoDateToAbbreviatedMonthRangeAndYear(first, last)).toBe(text);
  expect(isoDateToAbbreviatedMonthRangeAndAbbreviatedYear(first, last)).toBe(short);
});

// `earliest` lifts dates before the limit and `latest` lowers dates after it.
test.each([
  ['earliest', '2024-02-10', '2024-02-10'],
  ['earliest', '2024-01-10', '2024-02-01'],
  ['latest', '2024-02-10', '2024-02-01'],
  ['latest', '2024-01-10', '2024-01-10'],
] as const)('with 2024-02-01 as the %s day, %s becomes %s', (mode, date, clamped) => {
  expect(dates.toISODate(dates.clampDate(date, '2024-02-01', mode))).toBe(clamped);
  // Without a limit the date stays as it is.
  expect(dates.toISODate(dates.clampDate(date, null, mode))).toBe(date);
});
