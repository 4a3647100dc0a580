/*
 * Labels a report's date range by calendar unit where its edges fit one.
 */
import { formatDateRange } from '@common/lib/dateRanges';
import { parseISODate } from '@common/lib/dates';

/**
 * Largest first, as the first match wins: January 1 to December 31 passes the quarter and month
 * tests too.
 */
const UNIT_PATTERNS = [
  { unit: 'year', pattern: 'yyyy' },
  { unit: 'quarter', pattern: "'Q'q yyyy" },
  { unit: 'month', pattern: 'MMM yyyy' },
] as const;

/** "2026", "Q2 2026" or "Apr 2026" for a whole period, else the two days. */
export function formatBucketLabel(startDate: string, endDate: string): string {
  const [start, end] = [parseISODate(startDate), parseISODate(endDate)];
  const whole = UNIT_PATTERNS.find(
    ({ unit }) => start.hasSame(start.startOf(unit), 'day') && end.hasSame(start.endOf(unit), 'day'),
  );
  return whole ? start.toFormat(whole.pattern) : formatDateRange(startDate, endDate);
}
