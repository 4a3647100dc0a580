import { useCallback, useMemo, useState } from 'react';
import { difference, omit } from 'es-toolkit';
import { useCurrentReference } from '@/lib/hooks/useCurrentReference';
import { objToKey } from '@/lib/graphQl/objToKey';
import type { TransactionFilterInput } from '@common/generated/graphql';

/** What a tap on a chart narrows its report to. */
export type QuickViewFilters = Pick<
  TransactionFilterInput,
  'startDate' | 'endDate' | 'categories' | 'categoryGroups' | 'merchants' | 'budgetVariability' | 'businessEntitySet'
>;

interface QuickFilterState {
  /** The id of the tapped element of the chart. */
  selectedDatumId: string | null;
  quickViewFilters: QuickViewFilters;
}

const NOTHING_SELECTED: QuickFilterState = { selectedDatumId: null, quickViewFilters: {} };

function removeBusinessEntities(
  current: NonNullable<QuickViewFilters['businessEntitySet']>,
  removed: QuickViewFilters['businessEntitySet'],
) {
  if (!removed) return undefined;
  const businessEntityIds = difference(current.businessEntityIds ?? [], removed.businessEntityIds ?? []);
  const includeUnassigned = !removed.includeUnassigned && Boolean(current.includeUnassigned);
  return businessEntityIds.length > 0 || includeUnassigned ? { businessEntityIds, includeUnassigned } : undefined;
}

function removeValue(current: unknown, removed: unknown) {
  if (!Array.isArray(current) || !Array.isArray(removed)) return current === removed ? undefined : current;
  const left = difference(current, removed);
  return left.length > 0 ? left : undefined;
}

/** Lists lose the given ids, other keys go when their value is the one given, and what is left empty goes too. */
export function removeQuickViewFilterValues(current: QuickViewFilters, removed: QuickViewFilters): QuickViewFilters {
  let left = current;
  for (const key of Object.keys(removed) as (keyof QuickViewFilters)[]) {
    const value =
      key === 'businessEntitySet'
        ? current[key] && removeBusinessEntities(current[key], removed[key])
        : removeValue(current[key], removed[key]);
    left = value === undefined || value === null ? omit(left, [key]) : { ...left, [key]: value };
  }
  return left;
}

/**
 * What is selected in a tab's chart. A change of `resetDeps`, such as the filters or the grouping, ends the selection;
 * they are compared by content. `onUserReset` follows each removal.
 */
export function useReportsQuickFilter({
  resetDeps,
  onUserReset,
}: {
  resetDeps: readonly unknown[];
  onUserReset?: () => void;
}) {
  const [state, setState] = useState(NOTHING_SELECTED);
  const latestReset = useCurrentReference(onUserReset);

  const resetKey = objToKey(resetDeps);
  const [seenKey, setSeenKey] = useState(resetKey);
  // While rendering, so that no frame or request combines the new report with the old selection.
  if (seenKey !== resetKey) {
    setSeenKey(resetKey);
    setState(NOTHING_SELECTED);
  }

  const select = useCallback((datumId: string, quickViewFilters: QuickViewFilters) => {
    setState(({ selectedDatumId }) =>
      selectedDatumId === datumId ? NOTHING_SELECTED : { selectedDatumId: datumId, quickViewFilters },
    );
  }, []);

  const remove = useCallback(
    (removed?: QuickViewFilters) => {
      setState((current) => {
        const left = removed ? removeQuickViewFilterValues(current.quickViewFilters, removed) : {};
        return Object.keys(left).length > 0 ? { ...current, quickViewFilters: left } : NOTHING_SELECTED;
      });
      latestReset.current?.();
    },
    [latestReset],
  );

  const clear = useCallback(() => setState(NOTHING_SELECTED), []);

  return useMemo(
    () => ({
      ...state,
      hasQuickViewFilters: Object.keys(state.quickViewFilters).length > 0,
      select,
      remove,
      clear,
    }),
    [state, select, remove, clear],
  );
}
