import { USE_STATEMENT_DUE_DATE_VALUE } from '../../common/rules/recurring.ts';
import { AMOUNT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import { checkBookingDay } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import { FREQUENCIES } from './occurrences.ts';

/** A day of the month; null where it follows the statement or the base date. */
export function toDayOfTheMonth(text: string | null | undefined) {
  if (text === undefined) return undefined;
  if (text === null || text === '' || text === USE_STATEMENT_DUE_DATE_VALUE) return null;
  const day = Number(text);
  if (Number.isInteger(day) && day >= 1 && day <= 31) return day;
  throw new Refusal('Please choose a day from 1 to 31.', { field: 'dayOfTheMonth' });
}

/** Absent and null leave it as it is. */
export const toBaseDate = (scope: Scope, day: string | null | undefined) =>
  day ? checkBookingDay(scope, day, 'baseDate') : undefined;

/** Signed cents. Its sign tells income from expenses, so it can't be zero. */
export function toUsualCents(amount: number | null | undefined) {
  if (amount === null || amount === undefined) return undefined;
  const cents = toCents(amount, 'amount');
  if (cents === 0) throw new Refusal(AMOUNT_REQUIRED_MESSAGE, { field: 'amount' });
  return cents;
}

export function requireFrequency(name: string) {
  const frequency = FREQUENCIES.find((known) => known === name);
  if (frequency) return frequency;
  throw new Refusal('Please choose one of the frequencies.', { field: 'frequency' });
}
