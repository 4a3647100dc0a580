/*
 * Works on a date range held as a patch, which may name a shortcut, a relative timeframe or custom
 * dates. A patch is merged into the form's values, shown as dates, matched against the shortcut
 * list, or worked out from the two date inputs on submit. Nothing here is stateful: results are
 * new objects or one of the patches passed in.
 */
import { isEqual, omit } from 'es-toolkit';
import { formatDateRange, resolveDateRangeWithRelativeTimeframe } from '../dateRanges';
import { ALL_TIME_INDEX, getDateRangeForShortcut, type DateRangeShortcut } from './dateRangeShortcuts';
import { DATE_RANGE_KEYS, type DateRangePatch, type TransactionFilterFormValues } from './formValues';

export const getShortcutPatch = (index: number): DateRangePatch => ({ dateRangeShortcut: index });

/** A patch replaces the whole range: a key that it lacks is cleared. */
export const withDateRange = (values: TransactionFilterFormValues, patch: DateRangePatch) => ({
  ...omit(values, DATE_RANGE_KEYS),
  ...patch,
});

/** The range as the dates that it covers today. */
export function resolvePatchLabel({ dateRangeShortcut, timeframePeriod: period, startDate, endDate }: DateRangePatch) {
  if (startDate || endDate) return formatDateRange(startDate, endDate);
  const range =
    period?.unit && period.value
      ? resolveDateRangeWithRelativeTimeframe(null, null, period.unit, period.value, period.includeCurrent)
      : getDateRangeForShortcut(dateRangeShortcut ?? ALL_TIME_INDEX);
  return formatDateRange(range.startDate, range.endDate);
}

export function isShortcutActive(patch: DateRangePatch, shortcut: DateRangeShortcut, index: number) {
  const period = patch.timeframePeriod;
  if (period?.unit) {
    const { unit, value, includeCurrent } = period;
    // An absent `includeCurrent` counts as false, so { unit: 'month', value: 1 } matches "Last
    // month". A shortcut without a timeframe never matches here.
    return isEqual(shortcut.timeframePeriod, { unit, value, includeCurrent: Boolean(includeCurrent) });
  }
  return !patch.startDate && !patch.endDate && patch.dateRangeShortcut === index;
}

/** What "Apply" submits, given the two custom dates (empty when unset). */
export function getEffectivePatch(
  incoming: DateRangePatch,
  { start, end }: { start: string; end: string },
  clearPatch: DateRangePatch,
): DateRangePatch {
  // Untouched dates return the incoming patch itself, which keeps its shortcut or timeframe.
  if (start === (incoming.startDate ?? '') && end === (incoming.endDate ?? '')) return incoming;
  if (!start && !end) return clearPatch;
  // All time has no dates of its own, so it can't outrank the custom ones in the query. One empty
  // date leaves that side open.
  return { dateRangeShortcut: ALL_TIME_INDEX, startDate: start || undefined, endDate: end || undefined };
}
