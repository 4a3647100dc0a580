import type { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { findGoalLinkRefusal, getGoalLinkEffect } from '@common/rules/savingsGoals';

/** Shown for no goal, and the value of that choice in a picker. */
export const DEFAULT_NO_GOAL_LABEL = 'No goal';

/** What a purchase takes from a goal was planned before, and still shows in the budget of the month. */
export const SPENDING_COUNTS_TWICE = 'What you spend from a goal counts in its category too.';

/** Why a transaction can't be tied to a goal; nothing if it can. */
export const getGoalLinkingSelectError = (
  categoryType: Maybe<CategoryGroupType>,
  amount: number,
  account: Maybe<{ type?: Maybe<{ name: string }> }>,
) => findGoalLinkRefusal({ accountType: account?.type?.name ?? '', categoryType, amount });

const LABELS = {
  spending: 'Spend from goal',
  contribution: 'Contribute to goal',
  withdrawal: 'Withdraw from goal',
};

/** The name of a transaction's goal field, by what tying it to a goal would do. */
export const getGoalLinkingLabel = (categoryType: Maybe<CategoryGroupType>, amount: number) =>
  LABELS[getGoalLinkEffect({ categoryType, amount })];
