import { sumCurrencyAmounts } from '@common/lib/money';
import type { ContributionValue, PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';

/** What a person has changed of one contribution, and not saved yet. */
export interface BucketEdit {
  amount?: number;
  applyToFuture?: boolean;
}

/** By `getGoalBudgetBucketKey`. */
export type BucketEdits = Readonly<Partial<Record<string, BucketEdit>>>;

export interface GoalBudgetBucket {
  accountId: string | null;
  amount: number;
  applyToFuture: boolean;
  isAmountEntered: boolean;
}

const GENERAL = 'general';

export const getGoalBudgetBucketKey = (accountId: string | null) => accountId ?? GENERAL;
const getGoalBudgetAccountIdFromBucketKey = (key: string) => (key === GENERAL ? null : key);

/** The stored plan under what has been changed. A contribution that nobody touched follows the server. */
export const getGoalBudgetBuckets = (
  contributions: readonly PlannedContribution[],
  edits: BucketEdits,
  appliesToFuture: (contribution: PlannedContribution) => boolean,
) =>
  contributions.map((contribution): GoalBudgetBucket => {
    const { accountId, plannedAmount } = contribution;
    const edit = edits[getGoalBudgetBucketKey(accountId)];
    return {
      accountId,
      amount: edit?.amount ?? plannedAmount,
      applyToFuture: edit?.applyToFuture ?? appliesToFuture(contribution),
      isAmountEntered: edit?.amount !== undefined,
    };
  });

/** An amount that stays the same is still to be carried into the later months. */
export const shouldSaveGoalBudgetBucket = ({ isAmountEntered, applyToFuture }: GoalBudgetBucket) =>
  applyToFuture || isAmountEntered;

export const sumBuckets = (buckets: readonly GoalBudgetBucket[]) =>
  sumCurrencyAmounts(buckets.map(({ amount }) => amount));

/** The amounts that were entered, around which the server recommends the others. */
export const buildOverridesFromEdits = (edits: BucketEdits): ContributionValue[] =>
  Object.entries(edits).flatMap(([key, edit]) =>
    edit?.amount === undefined ? [] : { accountId: getGoalBudgetAccountIdFromBucketKey(key), amount: edit.amount },
  );
