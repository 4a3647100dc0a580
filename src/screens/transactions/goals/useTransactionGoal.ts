/*
 * Gathers what a transaction's goal field needs: its label, the linked goal, a reason why none can
 * be chosen, a note and the function that opens the choice. The wording and the rules come from
 * shared linking helpers, which judge by category, amount and account, while the goal and the
 * navigation come from useSpendFromGoalField.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import {
  getGoalLinkingLabel,
  getGoalLinkingSelectError,
  SPENDING_COUNTS_TWICE,
} from '@common/lib/savingsGoals/linking';
import { useSpendFromGoalField } from './useSpendFromGoalField';

export interface TransactionGoalProps {
  transactionId: string;
  transactionAccount: Maybe<{ id: string; type?: Maybe<{ name: string }> }>;
  categoryGroupType: Maybe<CategoryGroupType>;
  amount: number;
  isTransactionLinkingEnabled: boolean;
  savingsGoalId?: Maybe<string>;
  savingsGoalAccountId?: Maybe<string>;
}

/** What the goal field of a transaction says, wherever it stands. */
export function useTransactionGoal(props: TransactionGoalProps) {
  const { transactionAccount, categoryGroupType, amount, isTransactionLinkingEnabled, savingsGoalId } = props;
  // With linking off, the label is the same for every category and amount. It also travels to the
  // goal screen through the field's options.
  const label = isTransactionLinkingEnabled ? getGoalLinkingLabel(categoryGroupType, amount) : 'Spend from goal';
  const { goal, isLoadingInitialData, showSelectGoalsScreen } = useSpendFromGoalField({
    label,
    transactionId: props.transactionId,
    transactionAccountId: transactionAccount?.id,
    categoryGroupType,
    savingsGoalId,
    savingsGoalAccountId: props.savingsGoalAccountId,
  });
  // A link that exists can always be changed or removed.
  const refusal = savingsGoalId ? undefined : getGoalLinkingSelectError(categoryGroupType, amount, transactionAccount);

  // The note depends on the goal found, not on its id, so it is missing until the goals have
  // loaded. The refusal does not hold openGoals back; the caller has to respect it.
  return {
    label,
    goal,
    refusal,
    note: goal && categoryGroupType === CategoryGroupType.EXPENSE ? SPENDING_COUNTS_TWICE : undefined,
    isLoading: isLoadingInitialData,
    openGoals: showSelectGoalsScreen,
  };
}

/**
 * Derived from the helper's return type, without null and undefined, so it follows any change made
 * there.
 */
export type LinkingRefusal = NonNullable<ReturnType<typeof getGoalLinkingSelectError>>;
