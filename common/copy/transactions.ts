/*
 * Words transaction counts, empty lists and splits. The counting helper is shared with the texts
 * about deleting transactions, so a change to its format shows there too.
 */
import { pluralize } from '@common/lib/pluralize';

/** "1 transaction", "1,234 transactions". Privacy mode doesn't mask it. */
export const countTransactions = (count: number) => pluralize('transaction', count, { inclusive: true });

export const TRANSACTIONS = {
  NEEDS_REVIEW_EMPTY_TITLE: 'Nothing left to review',
  NEEDS_REVIEW_EMPTY_SUBTITLE: 'Everything in this list is reviewed.',
  NOT_FOUND: {
    TITLE: 'Transaction not found',
    SUBTITLE: 'It may have been deleted, or replaced when it stopped pending.',
  },
  SPLIT_MESSAGE: 'Only the parts below count in your budget and reports.',
};

/**
 * Kept apart from TRANSACTIONS.SPLIT_MESSAGE, which says what counts in the budget; this one says
 * what a part consists of.
 */
export const SPLIT_TRANSACTION_DESCRIPTION = 'Each part has its own merchant, category and amount.';
