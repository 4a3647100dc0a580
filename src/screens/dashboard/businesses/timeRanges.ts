/*
 * Names the time ranges and turns each into a pair of ISO days, counted back from the local today.
 */
import { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';

export const TIME_RANGE_LABELS = {
  '1m': '1 month',
  '3m': '3 months',
  '6m': '6 months',
  '1y': '1 year',
  ytd: 'Year to date',
  all: 'All time',
};

export type TimeRange = keyof typeof TIME_RANGE_LABELS;

/**
 * Luxon keeps to the length of the month: one month before 31 March is the last day of February.
 */
const getStart: Record<TimeRange, (today: DateTime) => DateTime> = {
  '1m': (today) => today.minus({ months: 1 }),
  '3m': (today) => today.minus({ months: 3 }),
  '6m': (today) => today.minus({ months: 6 }),
  '1y': (today) => today.minus({ years: 1 }),
  ytd: (today) => today.startOf('year'),
  all: () => DateTime.local(2000, 1, 1),
};

/** The first and the last day of a range that ends today. */
export function getDates(range: TimeRange) {
  // Read once, so both days come from the same moment even around midnight.
  const today = DateTime.local();
  return { startDate: toISODate(getStart[range](today)), endDate: toISODate(today) };
}
