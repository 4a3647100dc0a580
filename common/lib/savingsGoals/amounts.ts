/*
 * Turns the raw, often nullable numbers of savings goals into figures and styles to show:
 * progress, summary stats, what an account can still give, and colors for signs. The functions are
 * pure and share small helpers, so a missing amount counts as zero throughout. Sums go through
 * `sumCurrencyAmounts`, and the comparisons that decide whether money is held round to the cent
 * first, so fractions of a cent never make an account look funded.
 */
import type { Maybe } from '@common/lib/guards';
import { roundToNearestCent, sumCurrencyAmounts } from '@common/lib/money';

interface AccountAllocation {
  contributionsAmount?: Maybe<number>;
  withdrawalsAmount?: Maybe<number>;
  spendingAmount?: Maybe<number>;
  adjustmentAmount?: Maybe<number>;
  totalAmount?: Maybe<number>;
}

const toCount = (amount: Maybe<number>) => amount ?? 0;

/** A whole number, but 99.6 for a goal just short of its target, which must not read 100. */
export function getSavingsGoalProgressPercent(goal: Maybe<{ progress?: Maybe<number> }>): number {
  const progress = goal?.progress ?? 0;
  const percent = Math.round(progress * 100);
  // For 0.996 the rounded value is 100 while progress is below 1, so two decimals are kept and
  // 99.6 comes back; 0.994 stays 99, and 1.2 passes through as 120.
  return percent === 100 && progress < 1 ? Number((progress * 100).toFixed(2)) : percent;
}

/**
 * Spending is summed from negative entries, hence the absolute value. A given `spendingTotal` wins
 * over that sum, even when it is 0. `leftToSave` is undefined without a target but 0 once the
 * target is passed, so callers can tell the two apart.
 */
export function getSavingsGoalSummaryStats(goal: {
  allocationAmountsByAccount?: Maybe<readonly Maybe<AccountAllocation>[]>;
  targetAmount?: Maybe<number>;
  netContribution: number;
  currentBalance: number;
  /** With what was spent from accounts that are gone. */
  spendingTotal?: Maybe<number>;
}) {
  const { allocationAmountsByAccount, targetAmount, netContribution, currentBalance, spendingTotal } = goal;
  return {
    totalSaved: netContribution,
    totalSpent: Math.abs(
      spendingTotal ?? sumCurrencyAmounts((allocationAmountsByAccount ?? []).map((entry) => entry?.spendingAmount)),
    ),
    leftToSave: targetAmount == null ? undefined : Math.max(roundToNearestCent(targetAmount - netContribution), 0),
    availableToSpend: currentBalance,
  };
}

export const calculateTotalNetContribution = (goals: readonly { netContribution?: Maybe<number> }[]) =>
  sumCurrencyAmounts(goals.map(({ netContribution }) => netContribution));

/** What an account has left for a goal, once the shares of the other goals are taken off. */
export function calculateAvailableToContribute(
  total: number,
  allocations: readonly { goal?: Maybe<{ id: string }>; amount?: Maybe<number> }[],
  goalIdsLeftOut: string | readonly string[],
  reserved = 0,
): number {
  // Wrapping and flattening lets one id or a list of ids take the same path.
  const leftOut = new Set([goalIdsLeftOut].flat());
  const taken = allocations.filter(({ goal }) => !leftOut.has(goal?.id ?? '')).map(({ amount }) => amount);
  // With a total of 1, shares of 0.1 and 0.2, the second left out, and 0.5 reserved, this gives
  // 0.4. The result isn't clamped, so it goes below zero when too much is taken.
  return roundToNearestCent(total - sumCurrencyAmounts(taken) - reserved);
}

/**
 * Negative amounts count as holding money too; only what rounds to zero doesn't.
 */
const holdsMoney = (amount: Maybe<number>) => roundToNearestCent(toCount(amount)) !== 0;

/** The accounts that hold money for a goal. */
export const getNonZeroAllocationAmounts = <Entry extends { totalAmount?: Maybe<number> }>(
  entries: Maybe<readonly Entry[]>,
) => (entries ?? []).filter(({ totalAmount }) => holdsMoney(totalAmount));

/** The accounts that hold money for a goal, and those that only did. */
export function partitionAllocationAmounts<Entry extends { totalAmount?: Maybe<number> }>(
  entries: Maybe<readonly Entry[]>,
) {
  // The filter keeps the same objects, which is what lets `includes` find them by identity below.
  const active = getNonZeroAllocationAmounts(entries);
  return { active, inactive: (entries ?? []).filter((entry) => !active.includes(entry)) };
}

/** The goals that have money in an account. */
export const getNonZeroGoalBalances = <Entry extends { amount?: Maybe<number> }>(balances: Maybe<readonly Entry[]>) =>
  (balances ?? []).filter(({ amount }) => holdsMoney(amount));

export const getAllocationBreakdown = (allocation: AccountAllocation) => ({
  totalAmount: toCount(allocation.totalAmount),
  contributionsAmount: toCount(allocation.contributionsAmount),
  withdrawalsAmount: toCount(allocation.withdrawalsAmount),
  spendingAmount: toCount(allocation.spendingAmount),
  adjustmentAmount: toCount(allocation.adjustmentAmount),
});

/**
 * Rounding comes before the sign is read: 0.004 is "no-funds", -0.006 is "over-allocated".
 */
export function getAccountAllocationState(available: Maybe<number>) {
  const amount = roundToNearestCent(toCount(available));
  if (amount === 0) return 'no-funds';
  return amount > 0 ? 'has-funds' : 'over-allocated';
}

const isPositive = (amount: Maybe<number>) => toCount(amount) > 0;
const isNegative = (amount: Maybe<number>) => toCount(amount) < 0;

/**
 * The cast lets the default stand in for `Negative`, so a caller's own literal color shows up in
 * the return type.
 */
export function getAmountColor<Negative extends string = 'content.danger'>(
  amount: Maybe<number>,
  negativeColor = 'content.danger' as Negative,
) {
  if (isPositive(amount)) return 'content.success';
  return isNegative(amount) ? negativeColor : 'content.secondary';
}

export const getAmountWeight = (amount: Maybe<number>) => (isPositive(amount) ? 'medium' : 'book');

export function getAmountBackgroundColor(amount: Maybe<number>) {
  if (isPositive(amount)) return 'background.success';
  return isNegative(amount) ? 'background.danger' : 'background.secondary';
}
