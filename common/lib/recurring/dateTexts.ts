import { DateTime } from 'luxon';

import { formatISODate, parseISODate, toISODate } from '../dates';
import type { Maybe } from '../guards';
import { pluralize } from '../pluralize';

/** Days from today: 0 for today, 1 for tomorrow, -1 for yesterday. */
const countDaysUntil = (isoDate: string) => Math.ceil(parseISODate(isoDate).diffNow('days').days);

const countDays = (days: number) => pluralize('day', Math.abs(days), { inclusive: true });

/** "Mar 5" with "3 days", "Today" or "1 day ago" */
export function formatNextPaymentDateWithDaysAgo(isoDate: Maybe<string>, showYear = false) {
  if (!isoDate) return undefined;
  const days = countDaysUntil(isoDate);
  return {
    nextPaymentDateFormatted: formatISODate(isoDate, showYear ? 'MMM d, yyyy' : 'MMM d'),
    daysUntilNextPaymentLabel: days === 0 ? 'Today' : `${countDays(days)}${days < 0 ? ' ago' : ''}`,
  };
}

/** Why another search for recurring merchants can't start yet, or nothing when it can. */
export function getSearchDisabledTooltipText(lastSyncAt: Maybe<string>, nextSyncAt?: Maybe<string>) {
  if (!lastSyncAt || !nextSyncAt) return undefined;
  const minutesLeft = Math.ceil(parseISODate(nextSyncAt).diffNow('minutes').minutes);
  if (minutesLeft <= 0) return undefined;

  const minutesSince = Math.max(0, Math.floor(-parseISODate(lastSyncAt).diffNow('minutes').minutes));
  const countMinutes = (minutes: number) => pluralize('minute', minutes, { inclusive: true });
  return `Last synced ${countMinutes(minutesSince)} ago. Please wait ${countMinutes(minutesLeft)} before trying again.`;
}

/** "March 2025" */
export const getMonthTitle = (month: DateTime) => formatISODate(toISODate(month), 'MMMM yyyy');

/** "this month" or "in March 2025" */
export const getMonthTitleWithPreposition = (month: DateTime) =>
  month.hasSame(DateTime.now(), 'month') ? 'this month' : `in ${getMonthTitle(month)}`;

const getLastDay = (days: number) => () => toISODate(DateTime.now().plus({ days }));

/** How far ahead the dashboard's card looks. `value` gives the last day. The first is the default. */
export const DATE_RANGE_OPTIONS = [
  { label: 'In the next 7 days', value: getLastDay(7) },
  { label: 'In the next 14 days', value: getLastDay(14) },
  { label: 'In the next 30 days', value: getLastDay(30) },
] as const;
