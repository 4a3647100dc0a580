export const CATEGORY_TYPE_EXPENSE = 'expense';
export const CATEGORY_TYPE_INCOME = 'income';
export const CATEGORY_TYPE_TRANSFER = 'transfer';

/** The kinds of amounts that a budget shows. */
export const AmountType = {
  BUDGET: 'budget_amounts',
  TRANSACTIONS: 'transaction_amounts',
  AVAILABLE: 'available_amounts',
} as const;
export type AmountType = (typeof AmountType)[keyof typeof AmountType];
