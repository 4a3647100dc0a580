/*
 * Holds the rules for choosing a goal in bulk: the rows on offer, their translation to and from
 * the form's value, and the check before sending. The form knows three cases, which are undefined
 * for no change, the "no goal" label for removing the goal, and otherwise a goal's id.
 */
import { NO_CHANGE_PLACEHOLDER, NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import { countTransactions } from '@common/copy/transactions';
import type { Maybe } from '@common/lib/guards';
import { formatCurrency } from '@common/lib/money';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';

interface BulkGoal {
  id: string;
  name: string;
  currentBalance: number;
  priority?: Maybe<number>;
  archivedAt?: Maybe<string>;
}

export type BulkGoalItem<Goal> = {
  value: string;
  title: string;
  subtitle: string;
  iconKind: 'no-change' | 'no-goal' | 'goal';
  goal?: Goal;
};

/** "No change" and "No goal", then the active goals. */
export function buildBulkGoalSections<Goal extends BulkGoal>(goals: readonly Goal[]) {
  // "No goal" uses its label as its value, and getGoalToLink compares with that same label.
  // Changing one without the other would make the label pass for a goal's id.
  const choices: BulkGoalItem<Goal>[] = [
    { value: NO_CHANGE_VALUE, title: NO_CHANGE_PLACEHOLDER, subtitle: '', iconKind: 'no-change' },
    { value: DEFAULT_NO_GOAL_LABEL, title: DEFAULT_NO_GOAL_LABEL, subtitle: '', iconKind: 'no-goal' },
  ];
  // A goal without a priority is treated as having 0.
  const active = filterOutArchivedSavingsGoalsAndSortByPriority(
    goals.map((goal) => ({ ...goal, priority: goal.priority ?? 0 })),
  );
  const items = active.map((goal): BulkGoalItem<Goal> => ({
    value: goal.id,
    title: goal.name,
    subtitle: `${formatCurrency(goal.currentBalance)} available to spend`,
    iconKind: 'goal',
    goal,
  }));
  // The goals' section is left out when no active goal remains, so no empty heading appears.
  return [{ title: '', data: choices }, ...(items.length > 0 ? [{ title: 'Goals', data: items }] : [])];
}

/** The form holds no value for "No change". */
export const toSavingsGoalIdValue = (choice: string) => (choice === NO_CHANGE_VALUE ? undefined : choice);
/**
 * The way back from toSavingsGoalIdValue, so an unset form value selects "No change".
 */
export const fromSavingsGoalIdValue = (savingsGoalId?: string) => savingsGoalId ?? NO_CHANGE_VALUE;

/** The goal that transactions are to be linked to, if one was chosen. */
export const getGoalToLink = (savingsGoalId?: string) =>
  savingsGoalId === DEFAULT_NO_GOAL_LABEL ? undefined : savingsGoalId;

export interface LinkingEligibility {
  /** The goal that was asked about. */
  goalId?: string;
  isLoading: boolean;
  ineligibleCountForGoalLinking: number;
  externalSpendCount: number;
}

interface Choice {
  savingsGoalId?: string;
  savingsGoalReconciliationAccountId?: string;
}

/** What keeps the choice of a goal from being sent. */
export function validateGoalLink(choice: Choice, { goalId, isLoading, externalSpendCount }: LinkingEligibility) {
  // Undefined both for no change and for no goal. Neither links anything, so the check ends
  // without an error.
  const goalToLink = getGoalToLink(choice.savingsGoalId);
  if (!goalToLink) return {};
  // The answer may still be about the goal chosen before. With "car" chosen and an answer about
  // "trip", the form has to wait, even if an account is already set.
  if (isLoading || goalId !== goalToLink) return { savingsGoalReconciliationAccountId: 'Checking eligibility…' };
  // With 2 external transactions and no account there is an error, with an account or with 0 there
  // is none. An empty object means the choice can be sent.
  return externalSpendCount > 0 && !choice.savingsGoalReconciliationAccountId
    ? { savingsGoalReconciliationAccountId: 'Please select an account to reconcile external spending.' }
    : {};
}

/**
 * Gives false instead of a text when the count is 0.
 */
export const getIneligibleNotice = (count: number) =>
  count > 0 && `${countTransactions(count)} can’t be linked to a goal and will stay as before.`;

export const getExternalSpendNotice = (count: number) =>
  count > 0 && `${countTransactions(count)} came from accounts that hold none of this goal’s money.`;
