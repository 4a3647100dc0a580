import { TransactionVisibility } from '@common/generated/graphql';
import { INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS } from '@common/lib/transactionFilters/formValues';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';

export const WITH_HIDDEN = { transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS };

/** Every transaction of the last 60 days that needs a review, whatever the review's own filters. */
export const getWaitingFilters = () =>
  convertFilterFormValuesToQueryInput({ ...INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, ...WITH_HIDDEN });
