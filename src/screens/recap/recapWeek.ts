import { DateTime } from 'luxon';
import type { WeeklyRecap } from '@/state/recap/slice';
import { parseISODate, toISODate } from '@common/lib/dates';
import { getOrdinalIndicator } from '@common/lib/numbers';

/** The last week that is over, from a Sunday to its Saturday. */
export function calculateRecapDateRange() {
  const now = DateTime.now();
  const saturday = now.minus({ days: (now.weekday + 1) % 7 || 7 });
  return { startDate: toISODate(saturday.minus({ days: 6 })), endDate: toISODate(saturday) };
}

const formatDay = ({ day }: DateTime) => `${day}${getOrdinalIndicator(day)}`;

/** "June 7th–13th", "May 31st–June 6th" */
export function getRecapFormattedDateRange(startDate: string, endDate: string) {
  const [start, end] = [parseISODate(startDate), parseISODate(endDate)];
  const lastMonth = start.hasSame(end, 'month') ? '' : `${end.monthLong} `;
  return `${start.monthLong} ${formatDay(start)}–${lastMonth}${formatDay(end)}`;
}

interface Coverage {
  data: WeeklyRecap | null;
  potentialStartDate: string;
  potentialEndDate: string;
}

/** Whether the recap at hand is missing, or tells of another week. */
export const shouldGenerateRecap = ({ data, potentialStartDate, potentialEndDate }: Coverage) =>
  data?.dateRangeStart !== potentialStartDate || data.dateRangeEnd !== potentialEndDate;
