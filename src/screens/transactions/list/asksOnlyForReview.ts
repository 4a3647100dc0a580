import { omit } from 'es-toolkit';
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';

const REVIEW_KEYS = ['needsReview', 'needsReviewByUser', 'needsReviewUnassigned'] as const;

const isUnset = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);

/** Whether an empty list means that all in it is reviewed. Under a search or another filter, more may wait out of sight. */
export function asksOnlyForReview({ transactionVisibility, ...filters }: TransactionFilterInput) {
  return (
    Boolean(filters.needsReview) &&
    transactionVisibility !== TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY &&
    Object.values(omit(filters, REVIEW_KEYS)).every(isUnset)
  );
}
