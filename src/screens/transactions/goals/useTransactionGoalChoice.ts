/*
 * Connects a transaction's account and current goal to the goal selection screen, and reports the
 * pick through onChange. Without an account no goal is offered, and the tooltip names no account.
 */
import { useGoalsByAccountIds } from '@/screens/savingsGoals/shared/useGoalsByAccountIds';
import { useSelectGoalsScreen } from '@/screens/savingsGoals/shared/useSelectGoalsScreen';
import type { Maybe } from '@common/lib/guards';

export interface TransactionGoalChoice {
  account: Maybe<{ id: string; displayName: string }>;
  goalId: Maybe<string>;
  onChange: (goalId: string | null) => void;
}

/** The earlier goals that a transaction can be linked to: those that use its account. */
export function useTransactionGoalChoice({ account, goalId, onChange }: TransactionGoalChoice) {
  const { goals, filteredGoals, isLoadingInitialData } = useGoalsByAccountIds(account ? [account.id] : []);
  const openGoals = useSelectGoalsScreen({
    goals: account ? filteredGoals : [],
    currentGoalId: goalId,
    onSelectGoal: onChange,
    footerTooltip: `This transaction can only be linked to goals that include ${
      account ? `the account ${account.displayName}` : 'an account'
    }.`,
  });
  // Looked up in goals rather than filteredGoals, so that a current goal which the account filter
  // leaves out can still be shown.
  return { goal: goals.find(({ id }) => id === goalId), isLoadingInitialData, openGoals };
}
