import { isNil, omitBy, pick } from 'es-toolkit';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Common_UpdateSavingsGoalDocument as UPDATE_SAVINGS_GOAL_MUTATION,
  type GoalSummaryFieldsFragment,
  type UpdateSavingsGoalInput,
} from '@common/generated/graphql';

const ANSWERED_FIELDS = [
  'id',
  'name',
  'priority',
  'imageStorageProvider',
  'imageStorageProviderId',
  'targetAmount',
  'targetDate',
  'currentMonthPlannedContributionAmount',
  'status',
  'isSinkingFund',
  'progress',
  'spendingTotal',
  'netContribution',
  'netContributionWithSpending',
  'netContributionWithoutSpending',
  'forecastedCompletionDate',
] as const;

/** Changes a goal. What isn't cleared shows at once, and is withdrawn if the server refuses it. */
export function useUpdateSavingsGoal(goal: GoalSummaryFieldsFragment) {
  const update = useWrite(UPDATE_SAVINGS_GOAL_MUTATION);

  return useStableCallback((input: Omit<UpdateSavingsGoalInput, 'id'>) => {
    const changes = omitBy(input, isNil) as Partial<GoalSummaryFieldsFragment>;
    const savingsGoal = {
      ...pick({ ...goal, ...changes }, ANSWERED_FIELDS),
      __typename: 'SavingsGoal' as const,
      currentMonthPlannedContributionAmount:
        input.budgetToApplyToFutureMonths ?? goal.currentMonthPlannedContributionAmount,
    };
    return update(
      { input: { ...input, id: goal.id } },
      { optimisticResponse: { updateSavingsGoal: { __typename: 'UpdateSavingsGoal', savingsGoal, errors: null } } },
    );
  });
}
