import { DateTime } from 'luxon';

import type { Maybe } from './guards';
import { pluralize } from './pluralize';

const ELAPSED_UNITS = [
  { unit: 'years', short: 'y' },
  { unit: 'months', short: 'mo' },
  { unit: 'days', short: 'd' },
  { unit: 'hours', short: 'h' },
  { unit: 'minutes', short: ' min' },
] as const;

/** Reads a day, a month ("2024-01") or a time stamp in the device's zone. The app's dates are English everywhere. */
export function parseISODate(isoDate: string): DateTime {
  return DateTime.fromISO(isoDate, { locale: 'en-US' });
}

/** The calendar day as the API takes it: "2024-01-05". */
export function toISODate(dateTime: DateTime): string {
  return dateTime.toISODate() ?? '';
}

export function getTodayISODate(): string {
  return toISODate(DateTime.now());
}

/** For lists of what has happened by now: members further east may already have entered it under tomorrow's date. */
export const getLatestTodayISODate = () => toISODate(DateTime.now().plus({ days: 1 }));

/** The current month as the API takes it: its first day. */
export function getStartOfCurrentMonthISO(): string {
  return toISODate(DateTime.now().startOf('month'));
}

/** Moves a day to the earliest or latest one allowed. Without a bound, the day itself. */
export function clampDate(isoDate: string, bound: Maybe<string>, mode: 'earliest' | 'latest'): DateTime {
  const date = parseISODate(isoDate);
  if (!bound) return date;
  const limit = parseISODate(bound);
  return mode === 'earliest' ? DateTime.max(date, limit) : DateTime.min(date, limit);
}

/** Formats by a Luxon pattern. A text that is no date gives "", never "Invalid DateTime". */
export function formatISODate(isoDate: string, pattern: string): string {
  const date = parseISODate(isoDate);
  return date.isValid ? date.toFormat(pattern) : '';
}

/** "January 2024" */
export const isoDateToMonthAndYear = (isoDate: string) => formatISODate(isoDate, 'MMMM y');

/** "January 5, 2024" */
export const isoDateToMonthDayAndYear = (isoDate: string) => formatISODate(isoDate, 'MMMM d, y');

/** "Jan" */
export const isoDateToMonthAbbreviation = (isoDate: string) => formatISODate(isoDate, 'MMM');

/** "Jan 5" */
export const isoDateToMonthAbbreviationAndDay = (isoDate: string) => formatISODate(isoDate, 'MMM d');

/** "Jan ’24" */
export const isoDateToAbbreviatedMonthAndYear = (isoDate: string) => formatISODate(isoDate, 'MMM ’yy');

/** "Jan 2024" */
export const isoDateToAbbreviatedMonthAndFullYear = (isoDate: string) => formatISODate(isoDate, 'MMM y');

/** "Jan 5, 2024" */
export const isoDateToAbbreviatedMonthDayAndYear = (isoDate: string) => formatISODate(isoDate, 'MMM d, y');

/** "Today" or "Jan 5" */
export function isoDateToMonthAbbreviationAndDayWithToday(isoDate: string): string {
  return parseISODate(isoDate).hasSame(DateTime.now(), 'day') ? 'Today' : isoDateToMonthAbbreviationAndDay(isoDate);
}

/** The label of a chart's or report's period. An unknown timeframe reads as a month in full. */
export function formatDateForTimeframe(
  isoDate: string,
  timeframe: string,
  style: 'normal' | 'short' = 'normal',
): string {
  const isShort = style === 'short';
  switch (timeframe) {
    case 'year':
      return formatISODate(isoDate, 'y');
    case 'quarter': {
      if (isShort) return formatISODate(isoDate, "'Q'q");
      const quarterEnd = toISODate(parseISODate(isoDate).endOf('quarter'));
      return quarterEnd && `${formatISODate(isoDate, 'MMMM')} - ${isoDateToMonthAndYear(quarterEnd)}`;
    }
    case 'month':
      return formatISODate(isoDate, isShort ? 'MMM' : 'MMMM y');
    case 'week':
      return formatISODate(isoDate, isShort ? 'MMM d' : "'Week of' MMMM d, y");
    case 'day':
      return formatISODate(isoDate, isShort ? 'd' : 'MMMM d, y');
    default:
      return isoDateToMonthAndYear(isoDate);
  }
}

/** The largest whole unit since a moment; nothing within the first minute, or when the server's clock is ahead. */
function getElapsed(since: DateTime) {
  const elapsed = DateTime.now().diff(
    since,
    ELAPSED_UNITS.map(({ unit }) => unit),
  );
  return ELAPSED_UNITS.map((entry) => ({ ...entry, count: Math.floor(elapsed.get(entry.unit)) })).find(
    ({ count }) => count >= 1,
  );
}

/** How long ago a moment was, for the caller to append " ago": "3 hours". */
export function formatRelativeTime(dateTime: DateTime): string {
  const elapsed = getElapsed(dateTime);
  return elapsed ? pluralize(elapsed.unit, elapsed.count, { inclusive: true }) : 'less than a minute';
}

/** "3h ago", "Just now" */
export function formatRelativeTimeShort(dateTime: DateTime): string {
  const elapsed = getElapsed(dateTime);
  return elapsed ? `${elapsed.count}${elapsed.short} ago` : 'Just now';
}
