/*
 * Edits the list of splits inside the enclosing form and tells how much is left to divide. Each
 * operation builds a new list from the current one and writes it back as `splitData` beside the
 * form's other values. A change of `amountType` after the first render converts the amounts by the
 * same path.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { SplitAmountType } from '@common/generated/graphql';
import {
  getAmountLeftToSplit,
  getAmountToSplit,
  getIsSplitByAbsoluteAmount,
  getIsSplitByPercentage,
  transformSplitAbsoluteAmountsToPercentages,
  transformSplitPercentagesToAbsoluteAmounts,
} from '@common/lib/splitMath';
import { getDefaultSplitDataValues, type ParentTransaction, type Split } from '../split/splitValues';

type Options = { originalTransaction?: ParentTransaction; amountType?: SplitAmountType };

export type SplitOperations = ReturnType<typeof useSplitTransactionForm>;

/** Adds, changes and removes the `splitData` of the enclosing form. A new `amountType` converts the amounts. */
export function useSplitTransactionForm({ originalTransaction, amountType }: Options = {}) {
  const { values, setValues } = useFormContext<{ splitData?: Split[] }>();
  const splits = values.splitData ?? [];
  // Without its sign, so a transaction of -50 is divided as 50. With no transaction it is 0.
  const total = Math.abs(originalTransaction?.amount ?? 0);

  // The editor keeps its callbacks for as long as it is open.
  const changeSplits = useStableCallback((change: (current: Split[]) => Split[]) =>
    setValues({ ...values, splitData: change(splits) }),
  );

  // `amountType` is the unit to convert to; one that is neither of the two leaves the amounts
  // alone.
  const convertAmounts = useEffectEvent(() => {
    if (getIsSplitByPercentage(amountType)) {
      changeSplits((current) => transformSplitAbsoluteAmountsToPercentages(current, total));
    } else if (getIsSplitByAbsoluteAmount(amountType)) {
      changeSplits((current) => transformSplitPercentagesToAbsoluteAmounts(current, total));
    }
  });
  // Starts as the type of the first render, so that mounting converts nothing.
  const convertedType = useRef(amountType);
  useEffect(() => {
    if (convertedType.current !== amountType) convertAmounts();
    convertedType.current = amountType;
  }, [amountType]);

  return {
    splits,
    amountLeftToSplit: getAmountLeftToSplit(splits, getAmountToSplit(amountType ?? SplitAmountType.ABSOLUTE, total)),
    // `patch` is spread last, so it wins over the defaults.
    addSplit: (patch?: Split) =>
      changeSplits((current) => [...current, { ...getDefaultSplitDataValues(originalTransaction), ...patch }]),
    adjustSplit: (index: number) => (patch: Split) =>
      changeSplits((current) => current.map((split, at) => (at === index ? { ...split, ...patch } : split))),
    // Later splits move up: without 1 of `[a, b, c]`, `c` is at 1, and an `adjustSplit(2)` made
    // earlier matches nothing.
    removeSplit: (index: number) => () => changeSplits((current) => current.filter((_, at) => at !== index)),
    removeAllSplits: () => changeSplits(() => []),
  };
}
