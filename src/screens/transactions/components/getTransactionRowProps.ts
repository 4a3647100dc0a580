import type { Maybe } from '@common/lib/guards';
import type { TransactionProps } from './Transaction';

type TransactionRecord = Pick<TransactionProps, 'amount' | 'tags' | 'ownedByUser' | 'isRecurring'> & {
  merchant?: Maybe<{ name: string }>;
  category?: Maybe<{ icon?: Maybe<string>; name?: string }>;
  pending?: boolean;
  notes?: Maybe<string>;
  hideFromReports?: boolean;
  isSplitTransaction?: boolean;
  savingsGoalEvent?: Maybe<{ goal?: unknown }>;
  attachments?: readonly unknown[];
};

/** What the `Transaction` row shows of a record. A field that wasn't selected leaves its mark out. */
export const getTransactionRowProps = (transaction: TransactionRecord): TransactionProps => ({
  name: transaction.merchant?.name,
  amount: transaction.amount,
  icon: transaction.category?.icon,
  // With the merchant, for those who hear one row's button after the other.
  iconLabel:
    transaction.category?.name && `Change category from ${transaction.category.name}, ${transaction.merchant?.name}`,
  isPending: transaction.pending,
  hasNotes: !!transaction.notes,
  showHiddenIcon: transaction.hideFromReports,
  isSplitTransaction: transaction.isSplitTransaction,
  isRecurring: transaction.isRecurring,
  hasGoal: !!transaction.savingsGoalEvent?.goal,
  hasAttachments: !!transaction.attachments?.length,
  tags: transaction.tags,
  ownedByUser: transaction.ownedByUser,
});
