import type { Field } from '@common/rules/statements/columns';

/** What people call the columns that a file can have. */
export const FIELD_NAMES: Record<Field, string> = {
  date: 'Date',
  amount: 'Amount',
  debit: 'Money out',
  credit: 'Money in',
  direction: 'Debit or credit',
  balance: 'Balance',
  currency: 'Currency',
  status: 'Status',
  merchant: 'Merchant',
  payer: 'Paid by',
  statement: 'Original statement',
  method: 'Kind of payment',
  category: 'Category',
  categoryGroup: 'Category group',
  categoryType: 'Category type',
  account: 'Account',
  accountType: 'Account type',
  notes: 'Notes',
  tags: 'Tags',
  split: 'Split',
  hidden: 'Hidden',
  needsReview: 'Needs review',
  business: 'Business',
  inBalanceFrom: 'In balance from',
};
