import type { DateTimeUnit } from 'luxon';
import type { Timeframe } from '@common/generated/graphql';
import { getDaysOfTimeframe } from '@common/rules/periods';

import {
  formatISODate,
  getTodayISODate,
  isoDateToAbbreviatedMonthDayAndYear,
  isoDateToMonthAbbreviationAndDay,
  parseISODate,
  toISODate,
} from './dates';
import type { Maybe } from './guards';
import { pluralize } from './pluralize';

export type DateRange = { startDate: string | undefined; endDate: string | undefined };

/** The first day of a period that was chosen on an earlier day. What was the current one then is the current one still. */
export function followCurrentPeriod(startDate: string, timeframe: DateTimeUnit, chosenOn: string, today: string) {
  const startOf = (day: string) => toISODate(parseISODate(day).startOf(timeframe));
  return startDate === startOf(chosenOn) ? startOf(today) : startDate;
}

/** "Jan 5 - Feb 2, 2024". Either end may be open. */
export function formatDateRange(startDate: Maybe<string>, endDate: Maybe<string>): string {
  if (!startDate) return endDate ? `Until ${isoDateToAbbreviatedMonthDayAndYear(endDate)}` : 'All time';

  const start = isoDateToAbbreviatedMonthDayAndYear(startDate);
  if (!endDate) return `Since ${start}`;

  const end = isoDateToAbbreviatedMonthDayAndYear(endDate);
  if (start === end) return start;

  const isOneYear = parseISODate(startDate).hasSame(parseISODate(endDate), 'year');
  return `${isOneYear ? isoDateToMonthAbbreviationAndDay(startDate) : start} - ${end}`;
}

/** Joins two months, and names a year that both share only once. */
function formatMonthRange(firstDate: string, lastDate: string, yearPattern: string) {
  const last = formatISODate(lastDate, `MMM ${yearPattern}`);
  const [first, end] = [parseISODate(firstDate), parseISODate(lastDate)];
  if (first.hasSame(end, 'month')) return last;
  return `${formatISODate(firstDate, first.hasSame(end, 'year') ? 'MMM' : `MMM ${yearPattern}`)} - ${last}`;
}

/** "Jan - Mar 2024" */
export const isoDateToAbbreviatedMonthRangeAndYear = (firstDate: string, lastDate: string) =>
  formatMonthRange(firstDate, lastDate, 'y');

/** "Jan - Mar ’24" */
export const isoDateToAbbreviatedMonthRangeAndAbbreviatedYear = (firstDate: string, lastDate: string) =>
  formatMonthRange(firstDate, lastDate, '’yy');

/** "This month", "Last 30 days". Without a relative timeframe, the text of the two dates. */
export function formatDateRangeWithRelativeTimeframe(
  startDate: Maybe<string>,
  endDate: Maybe<string>,
  unit?: Maybe<Timeframe>,
  value?: Maybe<number>,
  includeCurrent?: Maybe<boolean>,
): string {
  if (!unit || !value) return formatDateRange(startDate, endDate);
  if (value > 1) return `Last ${pluralize(unit, value, { inclusive: true })}`;
  if (unit === 'day') return includeCurrent ? 'Today' : 'Yesterday';
  return `${includeCurrent ? 'This' : 'Last'} ${unit}`;
}

/** The days that a relative timeframe covers today. Without one, the two dates. */
export function resolveDateRangeWithRelativeTimeframe(
  startDate: Maybe<string>,
  endDate: Maybe<string>,
  unit?: Maybe<Timeframe>,
  value?: Maybe<number>,
  includeCurrent?: Maybe<boolean>,
  today = getTodayISODate(),
): DateRange {
  if (!unit || !value) return { startDate: startDate ?? undefined, endDate: endDate ?? undefined };

  return getDaysOfTimeframe({ unit, value, includeCurrent }, today);
}
