import { mean } from 'es-toolkit';
import { DateTime } from 'luxon';
import { isoDateToMonthAbbreviation } from '@common/lib/dates';
import { useAggregatesGraphQuery } from './useAggregatesGraphQuery';

const MONTH_COUNT = 6;

type Options = {
  /** A category's id, a group's, or that of the flexible bucket. */
  categoryId: string;
  isIncome: boolean;
  isGroup: boolean;
  startDate?: DateTime;
  endDate?: DateTime;
};

/** What was spent or earned in the last whole months. Ordinary spending is positive, as a budget is. */
export function useCategoryOrGroupHistoricalAmounts({ categoryId, isIncome, isGroup, ...period }: Options) {
  const thisMonth = DateTime.now().startOf('month');
  const { startDate = thisMonth.minus({ months: MONTH_COUNT }), endDate = thisMonth.minus({ days: 1 }) } = period;
  const [rows, { isLoadingInitialData, error, refetch }] = useAggregatesGraphQuery(
    categoryId,
    startDate,
    endDate,
    isGroup,
  );

  const data = rows.map(({ month, sum, isWhole }) => ({
    month: isoDateToMonthAbbreviation(month),
    // Not -0, which would read "-$0".
    sum: (isIncome ? sum : -sum) + 0,
    isWhole,
  }));
  // The few days that a newly linked bank tells of its first month would lower the average.
  const whole = data.filter(({ isWhole }) => isWhole);
  const averaged = whole.length > 0 ? whole : data;

  return {
    data,
    monthlyAverage: averaged.length > 0 ? Math.floor(mean(averaged.map(({ sum }) => sum))) : null,
    lastMonthAmount: data.at(-1) ?? null,
    isLoadingInitialData,
    error,
    refetch,
  };
}
