/*
 * Joins two queries, one for the goals and one for the account summary, into a single result, with
 * one `refetch` that reloads both.
 */
import { useMemo } from 'react';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_SAVINGS_GOALS, SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY } from '../shared/documents';
import { sortGoalsByPriority } from '@common/lib/savingsGoals/goalsOfMonth';
import { partitionSavingsGoals } from '@common/lib/savingsGoals/goalLists';

/**
 * One shared array keeps its identity between renders; a fresh `[]` would make the memo below run
 * again on each render without data.
 */
const NO_GOALS: never[] = [];

/** The household's goals and what its accounts have left for them, or samples of both. */
export function useSaveUpGoals(shouldUseMockData: boolean) {
  const goals = useMockableQuery(GET_SAVINGS_GOALS, shouldUseMockData);
  const summary = useMockableQuery(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY, shouldUseMockData);
  const refetch = () => Promise.all([goals.refetch(), summary.refetch()]);
  useReloadOn(['goals', 'accounts', 'transactions'], refetch);

  const savingsGoals = goals.data?.savingsGoals ?? NO_GOALS;
  const sections = useMemo(() => partitionSavingsGoals(sortGoalsByPriority(savingsGoals)), [savingsGoals]);
  // Only the goals are essential: a failed summary ends the loading and leaves `allocations`
  // undefined. If the goals fail before any data came, `isLoading` stays true beside `error`, so
  // callers have to look at `error` first.
  return {
    ...sections,
    allocations: summary.data?.goalAccountsAllocationSummary,
    isLoading: !goals.data || (!summary.data && !summary.error),
    error: goals.data ? undefined : goals.error,
    refetch,
  };
}
