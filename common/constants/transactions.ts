import { TransactionVisibility } from '@common/generated/graphql';

import { BYTES_PER_MEGABYTE } from './bytes';

export const DEFAULT_MERCHANT_NAME = 'Merchant name not provided';

/** The largest attachment that a transaction takes. */
export const MAX_FILE_SIZE_BYTES = 10 * BYTES_PER_MEGABYTE;

export const TRANSACTION_VISIBILITY_OPTIONS = [
  { label: 'Hidden only', value: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY },
  { label: 'Hidden and not hidden', value: TransactionVisibility.ALL_TRANSACTIONS },
];
