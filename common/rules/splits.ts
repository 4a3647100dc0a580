import { round, sum } from 'es-toolkit';
import { roundToCents } from './money.ts';

type Amount = number | null | undefined;

/** Far finer than a cent, far coarser than the errors of floating point. */
const CENT_DECIMALS = 6;
const SHARE_TOLERANCE = 0.000001;

/** The whole cents in a fraction of an amount: 0.7 is 70%. What is lost to rounding is lost toward zero. */
export const takeShare = (cents: number, share: number) => Math.trunc(round(cents * share, CENT_DECIMALS));

/** Shares out an amount by fractions of it. The first parts get what rounding leaves: thirds of 10 are 4, 3 and 3. */
export function shareOut(cents: number, shares: readonly number[]) {
  const parts = shares.map((share) => takeShare(cents, share));
  const left = cents - sum(parts);
  return parts.map(
    (part, index) =>
      part + Math.trunc(left / parts.length) + (index < Math.abs(left % parts.length) ? Math.sign(left) : 0),
  );
}

function isWhole(amounts: readonly number[], total: number, type: 'absolute' | 'percentage') {
  if (type === 'absolute') return sum(amounts.map(roundToCents)) === roundToCents(total);
  return amounts.every((share) => share >= 0) && Math.abs(sum(amounts) - 1) < SHARE_TOLERANCE;
}

/** What keeps the parts of an amount from being saved, or nothing. By percentage, they are fractions of it. */
export function findSplitProblem(amounts: readonly Amount[], total: number, type: 'absolute' | 'percentage') {
  const given = amounts.filter((amount) => typeof amount === 'number');
  if (given.length < amounts.length) return 'Every split needs an amount.';
  return isWhole(given, total, type) ? undefined : 'The splits must add up to the original amount.';
}
