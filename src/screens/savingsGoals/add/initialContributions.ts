import { isEqual, sortBy } from 'es-toolkit';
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

const NOTHING = { amount: 0, useEntireBalance: false };

export type Shares = Partial<Record<string, typeof NOTHING>>;

/** What the goal gets from each account, also from those that give it nothing. */
export const getShares = (accounts: readonly FundingAccount[], contributions: readonly InitialContribution[]): Shares =>
  Object.fromEntries(
    accounts.map(({ account: { id } }) => {
      const { amount, useEntireBalance } = contributions.find(({ accountId }) => accountId === id) ?? NOTHING;
      return [id, { amount: useEntireBalance ? 0 : amount, useEntireBalance }];
    }),
  );

/** What has to be sent for the goal to hold what was entered. An account gives up its share before others get one. */
export function getChangedContributions(entered: Shares, stored: Shares): InitialContribution[] {
  const shares = Object.entries(entered).map(([accountId, share = NOTHING]) => ({ accountId, share }));
  const changed = shares.filter(({ accountId, share }) => !isEqual(share, stored[accountId] ?? NOTHING));
  return sortBy(changed, [({ share }) => !isEqual(share, NOTHING)]).map(({ accountId, share }) => ({
    accountId,
    ...share,
  }));
}
