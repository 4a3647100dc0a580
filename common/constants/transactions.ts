import { TransactionVisibility } from '@common/generated/graphql';

export const DEFAULT_MERCHANT_NAME = 'Merchant name not provided';

/**
 * Both choices include hidden transactions; neither stands for showing just the ones that aren't
 * hidden.
 */
export const TRANSACTION_VISIBILITY_OPTIONS = [
  { label: 'Hidden only', value: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY },
  { label: 'Hidden and not hidden', value: TransactionVisibility.ALL_TRANSACTIONS },
];
