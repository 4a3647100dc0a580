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
  /** Saved untouched, it would replace what the later months have. */
  isEdited: boolean;
}

const GENERAL = 'general';

export const getGoalBudgetBucketKey = (accountId: string | null) => accountId ?? GENERAL;
const getGoalBudgetAccountIdFromBucketKey = (key: string) => (key === GENERAL ? null : key);

/** The stored plan under what has been changed. A contribution that nobody touched follows the server. */
export const getGoalBudgetBuckets = (
  contributions: readonly PlannedContribution[],
  edits: BucketEdits,
  applyToFutureDefault: boolean,
) =>
  contributions.map(({ accountId, plannedAmount }): GoalBudgetBucket => {
    const edit = edits[getGoalBudgetBucketKey(accountId)];
    const { amount = plannedAmount, applyToFuture = applyToFutureDefault } = edit ?? {};
    return { accountId, amount, applyToFuture, isEdited: !!edit };
  });

export const sumBuckets = (buckets: readonly GoalBudgetBucket[]) =>
  sumCurrencyAmounts(buckets.map(({ amount }) => amount));

/** The amounts that were entered, around which the server recommends the others. */
export const buildOverridesFromEdits = (edits: BucketEdits): ContributionValue[] =>
  Object.entries(edits).flatMap(([key, edit]) =>
    edit?.amount === undefined ? [] : { accountId: getGoalBudgetAccountIdFromBucketKey(key), amount: edit.amount },
  );
