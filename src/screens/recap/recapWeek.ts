import type { DateTime } from 'luxon';
import type { WeeklyRecap } from '@/state/recap/slice';
import { getTodayISODate, parseISODate } from '@common/lib/dates';
import { getOrdinalIndicator } from '@common/lib/numbers';
import { getLastWeek } from '@common/rules/periods';

/** The last week that is over, from a Sunday to its Saturday. */
export const calculateRecapDateRange = () => getLastWeek(getTodayISODate());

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
