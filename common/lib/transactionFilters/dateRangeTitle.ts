/*
 * Names a date range for display, trying the relative timeframe first, then custom dates, then the
 * shortcut's title.
 */
import { formatDateRange, formatDateRangeWithRelativeTimeframe } from '../dateRanges';
import { ALL_TIME_INDEX, getDefaultShortcuts } from './dateRangeShortcuts';
import type { DateRangePatch } from './formValues';

/** The range by its name where it has one, such as "Last 30 days". */
export function getDateRangeTitle({ dateRangeShortcut, timeframePeriod: period, startDate, endDate }: DateRangePatch) {
  if (period?.unit && period.value) {
    return formatDateRangeWithRelativeTimeframe(null, null, period.unit, period.value, period.includeCurrent);
  }
  if (startDate || endDate) return formatDateRange(startDate, endDate);
  // A missing shortcut and a position outside the list both read as all time.
  return getDefaultShortcuts()[dateRangeShortcut ?? ALL_TIME_INDEX]?.title ?? 'All time';
}
