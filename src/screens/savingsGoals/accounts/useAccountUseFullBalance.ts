/*
 * Derives the state of the full balance checkbox from the account's link plus a local flag, and
 * turns ticking, unticking and choosing a goal into link writes. Ticking writes nothing, since no
 * goal is known yet.
 */
import { useState } from 'react';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { showAlert } from '@/platform/alert';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { Common_SavingsGoalEditAccountsQuery } from '@common/generated/graphql';
import { useUpdateSavingsGoalAccountLink } from './useUpdateSavingsGoalAccountLink';

export type GoalAccount = Common_SavingsGoalEditAccountsQuery['accounts'][number];

/** Whether a whole account belongs to one goal. The box follows the stored link, also after a failed change. */
export function useAccountUseFullBalance(account: GoalAccount) {
  const { id, displayName, linkedGoal, linkedGoalCandidate, goalAllocatedAmount } = account;
  // True between ticking the box and choosing a goal, when no link exists to keep the box ticked.
  const [isChoosingGoal, setIsChoosingGoal] = useState(false);
  const updateGoalAccountLink = useUpdateSavingsGoalAccountLink();
  const isChecked = !!linkedGoal || isChoosingGoal;
  const accountHasGoalContributions = (goalAllocatedAmount ?? 0) > 0;

  function unlink(goalId: string) {
    // Builds a button handler for either answer.
    const end = (returnsLinkedMoney: boolean) => () =>
      void updateGoalAccountLink(goalId, { accountIdsToUnlink: [id], returnsLinkedMoney });
    // With no goal money in the account there is nothing to ask, so the handler runs at once.
    if (!accountHasGoalContributions) return end(false)();
    const { TITLE, DESCRIPTION, KEEP, RETURN } = SAVINGS_GOALS.UNLINK_ACCOUNT;
    showAlert(TITLE, DESCRIPTION(displayName, formatCurrency(goalAllocatedAmount)), [
      { text: KEEP, onPress: end(false) },
      { text: RETURN, onPress: end(true) },
      { text: 'Cancel', style: 'cancel' },
    ]);
  }

  return {
    isUseEntireAccountChecked: isChecked,
    shouldDisableUseEntireAccountBalanceCheckbox: accountHasGoalContributions && !isChecked && !linkedGoalCandidate,
    /** Where one goal has money in the account, no other can have all of it. */
    isOptionDisabled: (goalId: string) => !!linkedGoalCandidate && linkedGoalCandidate.id !== goalId,
    // Clearing the flag does not untick a linked account: the link still holds the box until it is
    // removed, so Cancel leaves it ticked.
    handleUseEntireAccountCheckedChange(checked: boolean) {
      setIsChoosingGoal(checked);
      if (!checked && linkedGoal) unlink(linkedGoal.id);
    },
    linkGoal(goalId: string) {
      // Left set, the flag would keep the box ticked after a failed link.
      setIsChoosingGoal(false);
      void updateGoalAccountLink(goalId, { accountIdsToLink: [id] });
    },
  };
}
