import { round, sum, sumBy } from 'es-toolkit';
import { SplitAmountType } from '../generated/graphql';
import { roundToCents } from '../rules/money';
import { findSplitProblem, shareOut, takeShare } from '../rules/splits';
import { isNotNil, type Maybe } from './guards';

type WithAmount = { amount?: Maybe<number> };

/** Far finer than a cent or a percent, far coarser than the errors of floating point. */
const AMOUNT_DECIMALS = 6;

/** More than this is left over only when the percentages don't add up. */
const MAX_CENTS_TO_HAND_OUT = 100;

export const getIsSplitByPercentage = (type: Maybe<SplitAmountType>) => type === SplitAmountType.PERCENTAGE;

export const getIsSplitByAbsoluteAmount = (type: Maybe<SplitAmountType>) => type === SplitAmountType.ABSOLUTE;

/** What the splits must add up to: the amount in dollars, or 1 for fractions. */
export const getAmountToSplit = (type: SplitAmountType, absoluteAmount: number) =>
  getIsSplitByPercentage(type) ? 1 : absoluteAmount;

/** Rids dollars or a fraction of floating-point dust, and of -0. */
export const roundSplitAmount = (amount: number) => round(amount, AMOUNT_DECIMALS) || 0;

/** Exactly 0 for splits that add up, in dollars or in fractions; negative when they exceed the whole. */
export function getAmountLeftToSplit(splits: readonly WithAmount[], whole: number) {
  return roundSplitAmount(whole - sumBy(splits, ({ amount }) => amount ?? 0));
}

function mapAmounts<Split extends WithAmount>(
  splits: readonly Split[],
  map: (amount: number, index: number) => number,
) {
  return splits.map((split, index) =>
    isNotNil(split.amount) ? { ...split, amount: map(split.amount, index) } : split,
  );
}

export const invertAmounts = <Split extends WithAmount>(splits: readonly Split[]) =>
  mapAmounts(splits, (amount) => -amount || 0);

export const transformSplitAbsoluteAmountsToPercentages = <Split extends WithAmount>(
  splits: readonly Split[],
  total: number,
) => mapAmounts(splits, (amount) => (total ? amount / total : 0));

/** In whole cents. Those lost to rounding go to the first splits: thirds of $10 are 3.34, 3.33 and 3.33. */
export function transformSplitPercentagesToAbsoluteAmounts<Split extends WithAmount>(
  splits: readonly Split[],
  total: number,
) {
  const totalCents = roundToCents(total);
  const shares = splits.map(({ amount }) => amount ?? 0);
  const rounded = shares.map((share) => takeShare(totalCents, share));
  const left = totalCents - sum(rounded);
  const isComplete = splits.every(({ amount }) => isNotNil(amount)) && left >= 0 && left <= MAX_CENTS_TO_HAND_OUT;
  const cents = isComplete ? shareOut(totalCents, shares) : rounded;
  return mapAmounts(splits, (_, index) => (cents[index] ?? 0) / 100);
}

/** The validation of a split form: it passes no split at all, or splits that all have an amount and add up. */
export const validateFormValues =
  (whole: number, type: SplitAmountType) =>
  ({ splitData = [] }: { splitData?: readonly WithAmount[] }): { splitData?: string } => {
    const amounts = splitData.map(({ amount }) => amount);
    const problem = amounts.length > 0 ? findSplitProblem(amounts, whole, type) : undefined;
    return problem ? { splitData: problem } : {};
  };
