import { CategoryGroupType, type Common_GetSavingsGoalsQuery } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';

export type Goal = Common_GetSavingsGoalsQuery['savingsGoals'][number];

interface Purchase {
  transactionAccountId?: Maybe<string>;
  categoryGroupType?: Maybe<CategoryGroupType>;
  /** The link as it is stored. */
  initialSavingsGoalId?: Maybe<string>;
  initialAccountId?: Maybe<string>;
}

/** The accounts that hold a goal's money. The one of the stored link counts, though it may be spent by now. */
export const getHoldingAccounts = (goal: Goal, { initialSavingsGoalId, initialAccountId }: Purchase) =>
  goal.allocationAmountsByAccount.filter(
    ({ totalAmount, account }) =>
      totalAmount > 0 || (goal.id === initialSavingsGoalId && account.id === initialAccountId),
  );

/** The goals on offer. Nothing can be bought with the money of a goal that has none. */
export function getGoalChoices(goals: readonly Goal[], purchase: Purchase) {
  const isExpense = purchase.categoryGroupType === CategoryGroupType.EXPENSE;
  return filterOutArchivedSavingsGoalsAndSortByPriority(goals).map((goal) => ({
    goal,
    disabled: isExpense && goal.id !== purchase.initialSavingsGoalId && getHoldingAccounts(goal, purchase).length === 0,
  }));
}

/** Whether a purchase was paid from an account that holds none of the goal's money. */
export function isExternalSpending(goal: Maybe<Goal>, purchase: Purchase) {
  if (!goal || purchase.categoryGroupType !== CategoryGroupType.EXPENSE) return false;
  const accounts = getHoldingAccounts(goal, purchase);
  return accounts.length > 0 && accounts.every(({ account }) => account.id !== purchase.transactionAccountId);
}
