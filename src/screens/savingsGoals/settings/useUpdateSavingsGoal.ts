/*
 * Sends a goal's changed settings and meanwhile shows the goal with those changes merged over its
 * present fields.
 */
import { isNil, omitBy } from 'es-toolkit';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Common_UpdateSavingsGoalDocument as UPDATE_SAVINGS_GOAL_MUTATION,
  type GoalSummaryFieldsFragment,
  type UpdateSavingsGoalInput,
} from '@common/generated/graphql';

/** Changes a goal. What isn't cleared shows at once, and is withdrawn if the server refuses it. */
export function useUpdateSavingsGoal(goal: GoalSummaryFieldsFragment) {
  const update = useWrite(UPDATE_SAVINGS_GOAL_MUTATION);

  return useStableCallback((input: Omit<UpdateSavingsGoalInput, 'id'>) => {
    // Null and undefined are dropped from the preview only, so a cleared target keeps its old
    // value on screen until the answer comes.
    const changes = omitBy(input, isNil) as Partial<GoalSummaryFieldsFragment>;
    const savingsGoal = {
      ...goal,
      ...changes,
      __typename: 'SavingsGoal' as const,
      currentMonthPlannedContributionAmount:
        input.budgetToApplyToFutureMonths ?? goal.currentMonthPlannedContributionAmount,
    };
    // The whole input is sent, nulls included, as a null is what tells the server to clear a
    // field.
    return update(
      { input: { ...input, id: goal.id } },
      { optimisticResponse: { updateSavingsGoal: { __typename: 'UpdateSavingsGoal', savingsGoal, errors: null } } },
    );
  });
}
