import { DateTime } from 'luxon';

export interface RelativeTimeframe {
  unit: 'day' | 'week' | 'month' | 'quarter' | 'year';
  value: number;
  includeCurrent?: boolean | null;
}

const parse = (day: string) => DateTime.fromISO(day, { zone: 'utc' });
const format = (day: DateTime) => day.toFormat('yyyy-MM-dd');

/**
 * The days that a relative timeframe covers: whole periods that end with the current one, or with the one before it.
 * Weeks begin on Monday.
 */
export function getDaysOfTimeframe({ unit, value, includeCurrent }: RelativeTimeframe, today: string) {
  const last = parse(today)
    .startOf(unit)
    .minus({ [unit]: includeCurrent ? 0 : 1 });
  // "Last 7 days" begins a full seven days before today, and "Today" is today alone.
  const periodsBefore = unit === 'day' && includeCurrent && value > 1 ? value : value - 1;
  return { startDate: format(last.minus({ [unit]: periodsBefore })), endDate: format(last.endOf(unit)) };
}

/** The last week that is over on this day, from a Sunday to its Saturday: the one of which the recap tells. */
export function getLastWeek(today: string) {
  const sunday = parse(today).minus({ days: 7 + (parse(today).weekday % 7) });
  return { startDate: format(sunday), endDate: format(sunday.plus({ days: 6 })) };
}
