import type { Common_GoalAccountsForInitialContributionQuery as AccountsAnswer } from '@common/generated/graphql';
import { roundToNearestCent } from '@common/lib/money';

export type FundingAccount = AccountsAnswer['goalAccountsForInitialContribution'][number];

/** What a new goal gets from an account that already holds its money. */
export interface InitialContribution {
  accountId: string;
  amount: number;
  /** The goal follows the account's balance. */
  useEntireBalance: boolean;
}

const getShare = ({ contributedGoals }: FundingAccount, goalId: string) =>
  contributedGoals.find(({ goal }) => goal.id === goalId)?.amount ?? 0;

const isLinkedTo = ({ account }: FundingAccount, goalId: string) => account.linkedGoal?.id === goalId;

/** An account that follows another goal has nothing to give. */
export const canFund = (entry: FundingAccount, goalId: string) =>
  !entry.account.linkedGoal || isLinkedTo(entry, goalId);

/** What the goal can have of the account, with what it has already. */
export const getAvailable = (entry: FundingAccount, goalId: string) =>
  isLinkedTo(entry, goalId)
    ? (entry.account.displayBalance ?? 0)
    : roundToNearestCent(
        Math.max(0, (entry.account.availableBalanceForGoalsUnmemoized ?? 0) + Math.max(0, getShare(entry, goalId))),
      );

/** Only an account in which no other goal has money can belong to one as a whole. */
export const canUseEntireBalance = ({ contributedGoals }: FundingAccount, goalId: string) =>
  contributedGoals.every(({ goal, amount }) => goal.id === goalId || amount <= 0);

/** The accounts that hold money for the goal now. */
export const getSavedContributions = (accounts: readonly FundingAccount[], goalId: string): InitialContribution[] =>
  accounts
    .map((entry) => ({
      accountId: entry.account.id,
      amount: getShare(entry, goalId),
      useEntireBalance: isLinkedTo(entry, goalId),
    }))
    .filter(({ amount, useEntireBalance }) => amount !== 0 || useEntireBalance);

/** What has to be sent for the goal to hold what was entered: an account that was taken out gives it nothing. */
export function getChangedContributions(
  saved: readonly InitialContribution[],
  entered: readonly InitialContribution[],
): InitialContribution[] {
  const isSame = (a: InitialContribution, b: InitialContribution) =>
    a.accountId === b.accountId &&
    a.useEntireBalance === b.useEntireBalance &&
    (a.useEntireBalance || a.amount === b.amount);
  const removed = saved
    .filter(({ accountId }) => !entered.some((contribution) => contribution.accountId === accountId))
    .map(({ accountId }) => ({ accountId, amount: 0, useEntireBalance: false }));
  const changed = entered.filter((contribution) => {
    const isNothing = !contribution.amount && !contribution.useEntireBalance;
    const before = saved.find(({ accountId }) => accountId === contribution.accountId);
    return before ? !isSame(before, contribution) : !isNothing;
  });
  return [...removed, ...changed];
}
