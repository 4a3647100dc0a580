import type { WatchQueryFetchPolicy } from '@apollo/client';
import { DateTime } from 'luxon';
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import {
  SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY,
  SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION,
} from '../shared/documents';
import { SavingsGoalRecommendationType } from '@common/generated/graphql';
import { getPlannedContributions, type ContributionValue } from '@common/lib/savingsGoals/monthlyPlan';

const NO_OVERRIDES: ContributionValue[] = [];

interface Options {
  goalId: string;
  isNewGoal?: boolean;
  /** Any moment of the month; by default now. */
  month?: DateTime;
  /** Amounts entered and not saved yet, around which the others are recommended. */
  plannedContributionOverrides?: ContributionValue[];
  skipQuery?: boolean;
  fetchPolicy?: WatchQueryFetchPolicy;
}

interface NewAmount extends Partial<ContributionValue> {
  amount: number;
  month: DateTime;
  /** Whether the later months get the same amount. */
  applyToFuture?: boolean;
}

/** What a goal's plan holds for a month, by account, and how to change it. */
export function useSavingsGoalsBudgetContributions({
  goalId,
  isNewGoal = false,
  month = DateTime.now(),
  plannedContributionOverrides = NO_OVERRIDES,
  skipQuery = false,
  fetchPolicy,
}: Options) {
  const { data, isLoadingInitialData, isNetworkRequestInFlight, error, refetch } = useQuery(
    SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY,
    {
      variables: {
        goalId,
        startMonth: month.startOf('month').toISODate()!,
        // With the next one, an amount can be told that was planned for this month alone.
        endMonth: month.plus({ months: 1 }).endOf('month').toISODate()!,
        recommendationType: isNewGoal
          ? SavingsGoalRecommendationType.NEW_GOAL
          : SavingsGoalRecommendationType.EXISTING_GOAL,
        overrides: plannedContributionOverrides,
      },
      skip: skipQuery,
      fetchPolicy,
    },
  );
  const setAmount = useWrite(SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION);

  return {
    contributions: useMemo(() => getPlannedContributions(data), [data]),
    totalPlannedAmount: data?.savingsGoal?.monthlyBudgetAmounts[0]?.totalPlannedAmount ?? 0,
    isLoading: isLoadingInitialData,
    isFetching: isNetworkRequestInFlight,
    error,
    refetch,
    setBudgetContribution: ({ amount, month: changedMonth, accountId = null, applyToFuture = true }: NewAmount) =>
      setAmount({
        input: { savingsGoalId: goalId, month: changedMonth.toISODate()!, amount, accountId, applyToFuture },
      }),
  };
}
