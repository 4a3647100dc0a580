import { useState } from 'react';
import type { Common_SavingsGoalEditAccountsQuery } from '@common/generated/graphql';
import { useUpdateSavingsGoalAccountLink } from './useUpdateSavingsGoalAccountLink';

export type GoalAccount = Common_SavingsGoalEditAccountsQuery['accounts'][number];

/** Whether a whole account belongs to one goal. The box follows the stored link, also after a failed change. */
export function useAccountUseFullBalance({ id, linkedGoal, linkedGoalCandidate, goalAllocatedAmount }: GoalAccount) {
  const [isChoosingGoal, setIsChoosingGoal] = useState(false);
  const updateGoalAccountLink = useUpdateSavingsGoalAccountLink();
  const isChecked = !!linkedGoal || isChoosingGoal;
  const accountHasGoalContributions = (goalAllocatedAmount ?? 0) > 0;

  return {
    isUseEntireAccountChecked: isChecked,
    shouldDisableUseEntireAccountBalanceCheckbox: accountHasGoalContributions && !isChecked && !linkedGoalCandidate,
    /** Where one goal has money in the account, no other can have all of it. */
    isOptionDisabled: (goalId: string) => !!linkedGoalCandidate && linkedGoalCandidate.id !== goalId,
    handleUseEntireAccountCheckedChange(checked: boolean) {
      setIsChoosingGoal(checked);
      if (!checked && linkedGoal) void updateGoalAccountLink(linkedGoal.id, { accountIdsToUnlink: [id] });
    },
    linkGoal(goalId: string) {
      setIsChoosingGoal(false);
      void updateGoalAccountLink(goalId, { accountIdsToLink: [id] });
    },
  };
}
