import { AccountTypeName } from '@common/constants/accounts';
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS } from './goalAccounts';

export const GoalLinkingSelectErrorType = {
  ACCOUNT_TYPE_NOT_SUPPORTED: 'ACCOUNT_TYPE_NOT_SUPPORTED',
  CREDIT_CARD_NOT_SUPPORTED: 'CREDIT_CARD_NOT_SUPPORTED',
  POSITIVE_TRANSACTION_NOT_SUPPORTED: 'POSITIVE_TRANSACTION_NOT_SUPPORTED',
} as const;

/** Shown for no goal, and the value of that choice in a picker. */
export const DEFAULT_NO_GOAL_LABEL = 'No goal';

/** Why a transaction can't be tied to a goal; nothing if it can. */
export function getGoalLinkingSelectError(
  categoryGroupType: Maybe<CategoryGroupType>,
  amount: number,
  account: Maybe<{ type?: Maybe<{ name: string }> }>,
) {
  const accountType = account?.type?.name ?? '';
  const isCreditCard = accountType === AccountTypeName.CREDIT;
  const isExpense = categoryGroupType === CategoryGroupType.EXPENSE;

  if (!isCreditCard && !SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS.includes(accountType)) {
    return {
      errorType: GoalLinkingSelectErrorType.ACCOUNT_TYPE_NOT_SUPPORTED,
      errorMessage: 'Transactions from liability accounts are not supported in save up goals',
    };
  }
  if (isCreditCard && !isExpense) {
    return {
      errorType: GoalLinkingSelectErrorType.CREDIT_CARD_NOT_SUPPORTED,
      errorMessage: 'Credit card transactions with income or transfer category are not supported in goals.',
    };
  }
  if (amount > 0 && isExpense) {
    return {
      errorType: GoalLinkingSelectErrorType.POSITIVE_TRANSACTION_NOT_SUPPORTED,
      errorMessage: 'Positive transactions with an expense category are not supported in goals.',
    };
  }
  return undefined;
}

/** The name of a transaction's goal field, by what tying it to a goal would do. */
export function getGoalLinkingLabel(categoryGroupType: Maybe<CategoryGroupType>, amount: number) {
  if (categoryGroupType === CategoryGroupType.EXPENSE) return 'Spend from goal';
  return amount > 0 ? 'Contribute to goal' : 'Withdraw from goal';
}
