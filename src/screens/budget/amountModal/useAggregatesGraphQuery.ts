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
import type { Maybe } from '@common/lib/guards';

/** A month's first day, and what came in less what went out. */
export type MonthSum = { month: string; sum: number };

type GroupKeys = { month?: Maybe<string>; category?: Maybe<{ id: string }>; categoryGroup?: Maybe<{ id: string }> };
type Aggregate = { groupBy?: Maybe<GroupKeys>; summary?: Maybe<{ sum?: Maybe<number> }> };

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
    const isWanted = ({ category, categoryGroup }: GroupKeys) => isFlexible || (categoryGroup ?? category)?.id === id;
    const all: Aggregate[] = (flexible.data ?? groups.data ?? categories.data)?.aggregates ?? [];
    const months = sortBy(
      all.flatMap(({ groupBy, summary }) =>
        groupBy?.month ? [{ month: groupBy.month, sum: summary?.sum ?? 0, isWanted: isWanted(groupBy) }] : [],
      ),
      ['month'],
    );
    // The server fills the months before the household's first transaction, too.
    const firstMonth = months.find(({ sum }) => sum !== 0)?.month ?? '';
    return months.filter((row) => row.isWanted && row.month >= firstMonth).map(({ month, sum }) => ({ month, sum }));
  }, [id, isFlexible, flexible.data, groups.data, categories.data]);

  const { isLoadingInitialData, error, refetch } = isFlexible ? flexible : isGroup ? groups : categories;
  return [rows, { isLoadingInitialData, error, refetch }] as const;
}
