/*
 * Saves the planned contribution of one goal for one month through useWrite. The goal's id is the
 * order key, so writes for different months of one goal share it.
 */
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { Common_CreateOrUpdateGoalV2PlannedContributionMutationDocument } from '@common/generated/graphql';

/** Plans what an earlier goal gets in a month. */
export function useUpdateGoalV2PlannedContribution() {
  const write = useWrite(Common_CreateOrUpdateGoalV2PlannedContributionMutationDocument);
  return useStableCallback((month: string, goalId: string, amount: number) =>
    write({ input: { month, goalId, amount } }, { orderKey: goalId }),
  );
}
