import { roundToCents } from '../../common/rules/money.ts';
import { Refusal } from './refusal.ts';

/** Leaves room to add up thousands of the largest amounts without losing a cent. */
const MAX_AMOUNT = 10_000_000_000;

/** Whole cents for an amount that the API was given. */
export function toCents(amount: number, field?: string) {
  if (!(Math.abs(amount) <= MAX_AMOUNT)) throw new Refusal('This amount is too large.', { field });
  return roundToCents(amount);
}

export function fromCents(cents: number): number;
export function fromCents(cents: number | null): number | null;
export function fromCents(cents: number | null) {
  // Adding zero turns -0 into 0.
  return cents === null ? null : cents / 100 + 0;
}

const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** `formatCents(-123456)` is "-$1,234.56". For what the server writes itself: pages, mails and notifications. */
export const formatCents = (cents: number) => dollars.format(cents / 100);
