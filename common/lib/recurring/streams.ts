import { partition } from 'es-toolkit';

import { isNotNil, type Maybe } from '../guards';

/** Whether a form's amount, which has no sign, is money going out or coming in. */
const RecurringTransactionStreamType = { Expense: 'expense', Income: 'income' } as const;

export const RECURRING_TYPE_OPTIONS = [
  { value: RecurringTransactionStreamType.Expense, label: 'Expense' },
  { value: RecurringTransactionStreamType.Income, label: 'Income' },
];

export const RecurringStatusFormValues = { Active: 'active', Canceled: 'canceled' } as const;

export const RECURRING_STATUS_OPTIONS = [
  { value: RecurringStatusFormValues.Active, label: 'Active' },
  { value: RecurringStatusFormValues.Canceled, label: 'Canceled' },
];

const isIncome = (amount: number) => amount > 0;

export const getInitialType = (amount: Maybe<number>) =>
  isIncome(amount ?? 0) ? RecurringTransactionStreamType.Income : RecurringTransactionStreamType.Expense;

/** Gives an entered amount the sign of its type: 12 of an expense is -12. */
export function getAmountWithSign(amount: number, type: Maybe<string>): number;
export function getAmountWithSign(amount: Maybe<number>, type: Maybe<string>): number | undefined;
export function getAmountWithSign(amount: Maybe<number>, type: Maybe<string>) {
  if (!isNotNil(amount)) return undefined;
  const size = Math.abs(amount);
  return size === 0 || type === RecurringTransactionStreamType.Income ? size : -size;
}

/** A stream that doesn't say whether it is active is in neither list. */
export function splitActiveCanceledItems<Item extends { stream?: Maybe<{ isActive?: Maybe<boolean> }> }>(
  items: Maybe<readonly Item[]>,
) {
  const known = (items ?? []).filter(({ stream }) => isNotNil(stream?.isActive));
  const [active, canceled] = partition(known, ({ stream }) => stream?.isActive === true);
  return { active, canceled };
}
