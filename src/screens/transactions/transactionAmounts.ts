import { formatCurrency } from '@/lib/privacy/formatCurrency';

export const isIncome = (amount: number) => amount > 0;

export const isExpense = (amount: number) => amount < 0;

/** "+$20.00" for income and "$20.00" for an expense; the sign stays in privacy mode. */
export const formatTransactionAmount = (amount: number) =>
  `${isIncome(amount) ? '+' : ''}${formatCurrency(Math.abs(amount))}`;

export const AMOUNT_UNIT_DEBIT = -1;
export const AMOUNT_UNIT_CREDIT = 1;
export type AmountUnit = typeof AMOUNT_UNIT_DEBIT | typeof AMOUNT_UNIT_CREDIT;

export const getAmountUnit = (amount: number): AmountUnit =>
  isIncome(amount) ? AMOUNT_UNIT_CREDIT : AMOUNT_UNIT_DEBIT;

/** The signed amount; never -0. */
export const applyAmountUnit = (amount: number, unit: AmountUnit) => amount * unit || 0;
