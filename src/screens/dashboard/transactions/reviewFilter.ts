import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { getLatestTodayISODate } from '@common/lib/dates';
import { ANYONE_VALUE, TransactionsDropdownFilter } from '@common/lib/transactionFilters/reviewStatus';

/** What the transactions card lists: "all", "needs_review" (assigned to nobody), or the id of the member to review. */
export type ReviewFilter = string;

const { All, NeedsReview } = TransactionsDropdownFilter;

const IN_REVIEW = { needsReview: true, transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS };

export function getDashboardWidgetFilters(filter: ReviewFilter): TransactionFilterInput {
  const endDate = getLatestTodayISODate();
  if (filter === All) return { endDate, transactionVisibility: TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY };
  if (filter === NeedsReview) return { endDate, ...IN_REVIEW, needsReviewUnassigned: true };
  return { endDate, ...IN_REVIEW, needsReviewByUser: filter };
}

/** The props with which the full list shows the same transactions. */
export function getParamsForTransactionList(filter: ReviewFilter) {
  if (filter === All) return undefined;
  return { ...IN_REVIEW, needsReviewByUser: filter === NeedsReview ? ANYONE_VALUE : filter };
}

/** Keeps members' ids out of analytics. */
export const sanitizeFilterForAnalytics = (filter: ReviewFilter) =>
  filter === All || filter === NeedsReview ? filter : 'needs_review_by_user';
