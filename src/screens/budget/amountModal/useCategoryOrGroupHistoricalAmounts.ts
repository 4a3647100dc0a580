/*
 * Turns the monthly sums of a category, a group or the flexible bucket into chart data and an
 * average. The sums come from useAggregatesGraphQuery, and a second query tells which months are
 * known. Only the average depends on that second answer, so the bars can be drawn before it
 * arrives.
 */
import { mean } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useQuery } from '@/lib/graphQl/useQuery';
import { BudgetVariability, GetKnownMonthsDocument } from '@common/generated/graphql';
import { isoDateToMonthAbbreviation, toISODate } from '@common/lib/dates';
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
  // On 15 March 2024 this runs from 1 September 2023 to 29 February 2024. The running month is
  // left out, as its sum would still grow.
  const { startDate = thisMonth.minus({ months: MONTH_COUNT }), endDate = thisMonth.minus({ days: 1 }) } = period;
  const [rows, { isLoadingInitialData, error, refetch }] = useAggregatesGraphQuery(
    categoryId,
    startDate,
    endDate,
    isGroup,
  );

  // The bucket's id is neither a category nor a group, so it has a filter of its own.
  const isFlexSpending = categoryId === String(BudgetVariability.FLEXIBLE);
  const owner = isGroup ? { categoryGroups: [categoryId] } : { categories: [categoryId] };
  const { data: known } = useQuery(GetKnownMonthsDocument, {
    variables: {
      startDate: toISODate(startDate),
      endDate: toISODate(endDate),
      filters: isFlexSpending ? { isFlexSpending } : owner,
    },
  });

  const data = rows.map(({ month, sum }) => ({
    month: isoDateToMonthAbbreviation(month),
    // Not -0, which would read "-$0".
    sum: (isIncome ? sum : -sum) + 0,
    isKnown: known?.knownMonths.includes(month),
  }));
  // Null below until the known months have arrived, or if none of them has a row.
  const averaged = data.filter(({ isKnown }) => isKnown);

  return {
    data,
    monthlyAverage: averaged.length > 0 ? Math.floor(mean(averaged.map(({ sum }) => sum))) : null,
    lastMonthAmount: data.at(-1) ?? null,
    isLoadingInitialData,
    error,
    refetch,
  };
}
