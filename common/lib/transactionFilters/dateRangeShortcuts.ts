import { DateTime } from 'luxon';

import { Timeframe, type TimeframePeriodInput } from '@common/generated/graphql';

import { formatDateRange } from '../dateRanges';

export interface DateRangeShortcut {
  title: string;
  /** ISO dates; both null for all time. */
  startDate: string | null;
  endDate: string | null;
  /** The same range in relative terms. Never sent: it lets a form's timeframe be recognised as this shortcut. */
  timeframePeriod?: TimeframePeriodInput;
}

interface ShortcutRule {
  title: string;
  getRange?: (today: DateTime) => [start: DateTime, end: DateTime];
  timeframePeriod?: TimeframePeriodInput;
}

const lastDays = (days: number): ShortcutRule => ({
  title: `Last ${days} days`,
  getRange: (today) => [today.minus({ days }), today],
});

const calendarPeriod = (title: string, unit: 'month' | 'year', periodsBack: 0 | 1): ShortcutRule => ({
  title,
  getRange: (today) => {
    const day = today.minus({ [unit]: periodsBack });
    return [day.startOf(unit), day.endOf(unit)];
  },
  timeframePeriod: { unit, value: 1, includeCurrent: periodsBack === 0 },
});

// Stored filters and links name a shortcut by its position, so the order is fixed.
const SHORTCUT_RULES: ShortcutRule[] = [
  { ...lastDays(7), timeframePeriod: { unit: Timeframe.DAY, value: 7, includeCurrent: true } },
  lastDays(14),
  { ...lastDays(30), timeframePeriod: { unit: Timeframe.DAY, value: 30, includeCurrent: true } },
  lastDays(60),
  calendarPeriod('This month', Timeframe.MONTH, 0),
  calendarPeriod('Last month', Timeframe.MONTH, 1),
  calendarPeriod('This year', Timeframe.YEAR, 0),
  calendarPeriod('Last year', Timeframe.YEAR, 1),
  { title: 'Last 12 months', getRange: (today) => [today.minus({ months: 12 }), today] },
  { title: 'All time' },
];

const indexOfTitle = (title: string) => SHORTCUT_RULES.findIndex((rule) => rule.title === title);

export const LAST_60_DAYS_INDEX = indexOfTitle('Last 60 days');
export const LAST_12_MONTHS_INDEX = indexOfTitle('Last 12 months');
export const ALL_TIME_INDEX = indexOfTitle('All time');

export const isShortcutIndex = (index: number) => SHORTCUT_RULES[index] !== undefined;

/** The shortcut's dates as of today on this device. An unknown index means all time. */
export function getDateRangeForShortcut(index: number): Pick<DateRangeShortcut, 'startDate' | 'endDate'> {
  const [start, end] = SHORTCUT_RULES[index]?.getRange?.(DateTime.local()) ?? [];
  return { startDate: start?.toISODate() ?? null, endDate: end?.toISODate() ?? null };
}

export function getDefaultShortcuts(): DateRangeShortcut[] {
  return SHORTCUT_RULES.map(({ title, timeframePeriod }, index) => ({
    title,
    ...getDateRangeForShortcut(index),
    timeframePeriod,
  }));
}

/** The range as text, led by the shortcut's title unless that is all time. */
export function getSummaryTitleFromFilters(
  index: number | null | undefined,
  startDate: string | null | undefined,
  endDate: string | null | undefined,
): string {
  const range = formatDateRange(startDate, endDate);
  const rule = SHORTCUT_RULES[index ?? ALL_TIME_INDEX];
  return rule?.getRange ? `${rule.title} · ${range}` : range;
}
