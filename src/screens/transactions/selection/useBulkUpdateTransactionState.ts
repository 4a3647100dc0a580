/*
 * Keeps a selection that can cover rows which aren't loaded. It is either a list of chosen ids or,
 * with `isAllSelected`, everything less a list of exclusions, so the same press edits one list or
 * the other. The actions work on the latest state through pure helpers; the count and `isChecked`
 * are derived on render and reported to `onStateChange` by an effect.
 */
import { difference, union, xor } from 'es-toolkit';
import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';

interface Selection {
  /** Everything that the list's filter matches, loaded or not, less `excludedTransactions`. */
  isAllSelected: boolean;
  /**
   * Decides what is chosen while `isAllSelected` is false; under "all" the exclusions decide
   * instead.
   */
  selectedTransactions: string[];
  excludedTransactions: string[];
}

interface Options {
  /** How many transactions "all" stands for. */
  totalCount?: number;
  onStateChange?: (state: Selection & { totalSelected: number }) => void;
  singleSelectionMode?: boolean;
}

const NOTHING: Selection = { isAllSelected: false, selectedTransactions: [], excludedTransactions: [] };

/**
 * `xor` with a single id adds it if absent and removes it if present. Under "all" that excludes a
 * row or takes it back. In single mode with a chosen, pressing b gives just b, and pressing b
 * again gives nothing.
 */
function toggle(selection: Selection, id: string, isSingle: boolean): Selection {
  const { isAllSelected, selectedTransactions, excludedTransactions } = selection;
  if (isAllSelected) return { ...selection, excludedTransactions: xor(excludedTransactions, [id]) };
  const replaces = isSingle && !selectedTransactions.includes(id);
  return { ...selection, selectedTransactions: replaces ? [id] : xor(selectedTransactions, [id]) };
}

/**
 * Switching a group on under "all" means removing its ids from the exclusions, hence the swapped
 * functions. `union` keeps an id that is already listed from being counted twice.
 */
function setGroup(selection: Selection, ids: readonly string[], on: boolean): Selection {
  return selection.isAllSelected
    ? { ...selection, excludedTransactions: (on ? difference : union)(selection.excludedTransactions, ids) }
    : { ...selection, selectedTransactions: (on ? union : difference)(selection.selectedTransactions, ids) };
}

/** Which transactions a bulk edit is for: those listed, or all but those listed. */
export function useBulkUpdateTransactionState({
  totalCount = 0,
  onStateChange,
  singleSelectionMode = false,
}: Options = {}) {
  const [selection, setSelection] = useState(NOTHING);
  const { isAllSelected, selectedTransactions, excludedTransactions } = selection;
  // Excluding the last row turns "all" into an empty selection, or rows that arrive later would be
  // selected. The check for a positive count keeps "all" alive while the total is still 0. After
  // the reset the condition is false, so the render doesn't loop.
  if (isAllSelected && totalCount > 0 && excludedTransactions.length >= totalCount) setSelection(NOTHING);

  // With a total of 4 and one exclusion this is 3.
  const totalSelected = isAllSelected ? totalCount - excludedTransactions.length : selectedTransactions.length;

  const report = useEffectEvent(() => onStateChange?.({ ...selection, totalSelected }));
  // Also runs after the first render, and when a new total changes the count under an unchanged
  // selection.
  useEffect(() => {
    report();
  }, [selection, totalSelected]);

  const isChecked = useCallback(
    (id: string) => !excludedTransactions.includes(id) && (isAllSelected || selectedTransactions.includes(id)),
    [isAllSelected, selectedTransactions, excludedTransactions],
  );

  // The functions keep their identity until the mode changes, since they read the state through
  // updaters; that is also why several presses before a render all count.
  const actions = useMemo(
    () => ({
      toggleTransaction: (id: string) => setSelection((latest) => toggle(latest, id, singleSelectionMode)),
      setTransactions: (ids: readonly string[], on: boolean) => setSelection((latest) => setGroup(latest, ids, on)),
      toggleIsAllSelected: () => setSelection((latest) => ({ ...latest, isAllSelected: !latest.isAllSelected })),
      // Starts from `NOTHING`, so earlier choices and exclusions don't linger under "all".
      selectAll: () => setSelection({ ...NOTHING, isAllSelected: true }),
      deselectAll: () => setSelection(NOTHING),
    }),
    [singleSelectionMode],
  );

  return { ...selection, totalSelected, isChecked, ...actions };
}

export type BulkSelectionState = ReturnType<typeof useBulkUpdateTransactionState>;
