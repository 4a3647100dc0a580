import { sortBy } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import {
  BudgetVariability,
  GetAggregatesGraphCategoryGroupDocument,
  GetAggregatesGraphDocument,
  GetAggregatesGraphFlexExpenseDocument,
} from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';

/** A month's first day, and what came in less what went out. */
export type MonthSum = { month: string; sum: number };

/**
 * What was spent or earned in each month of a category, a group or the flexible bucket. One answer serves all
 * categories, or all groups, so the next one's history is there at once.
 */
export function useAggregatesGraphQuery(id: string, startDate: DateTime, endDate: DateTime, isGroup = false) {
  const isFlexible = id === String(BudgetVariability.FLEXIBLE);
  const variables = { startDate: toISODate(startDate), endDate: toISODate(endDate) };
  const flexible = useQuery(GetAggregatesGraphFlexExpenseDocument, { variables, skip: !isFlexible });
  const groups = useQuery(GetAggregatesGraphCategoryGroupDocument, { variables, skip: isFlexible || !isGroup });
  const categories = useQuery(GetAggregatesGraphDocument, { variables, skip: isFlexible || isGroup });

  const rows = useMemo((): MonthSum[] => {
    const found = [
      ...(flexible.data?.aggregates ?? []),
      ...(groups.data?.aggregates.filter(({ groupBy }) => groupBy?.categoryGroup?.id === id) ?? []),
      ...(categories.data?.aggregates.filter(({ groupBy }) => groupBy?.category?.id === id) ?? []),
    ];
    return sortBy(
      found.flatMap(({ groupBy, summary }) =>
        groupBy?.month ? [{ month: groupBy.month, sum: summary?.sum ?? 0 }] : [],
      ),
      ['month'],
    );
  }, [id, flexible.data, groups.data, categories.data]);

  const { isLoadingInitialData, error, refetch } = isFlexible ? flexible : isGroup ? groups : categories;
  return [rows, { isLoadingInitialData, error, refetch }] as const;
}
