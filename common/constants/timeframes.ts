/**
 * Names the timeframes and lists the ones offered as options, which are month, quarter and year,
 * but not day or week.
 */
export const TIMEFRAME_DAY = 'day';
export const TIMEFRAME_WEEK = 'week';
export const TIMEFRAME_MONTH = 'month';
const TIMEFRAME_QUARTER = 'quarter';
export const TIMEFRAME_YEAR = 'year';

export const DEFAULT_TIMEFRAME = TIMEFRAME_MONTH;

export const TIMEFRAME_OPTIONS = [
  { value: TIMEFRAME_MONTH, label: 'Monthly' },
  { value: TIMEFRAME_QUARTER, label: 'Quarterly' },
  { value: TIMEFRAME_YEAR, label: 'Yearly' },
] as const;
