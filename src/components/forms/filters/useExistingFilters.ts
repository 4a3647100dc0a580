import type { UnknownAction } from '@reduxjs/toolkit';
import { mapValues } from 'es-toolkit';
import { useEffect, useMemo } from 'react';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useDispatch, useSelector } from '@/state/hooks';
import type { RootState } from '@/state/types';
import type { FilterOption } from '@common/lib/filterOptions';

const GET_GONE_RECORDS = gql(`
  query Mobile_GetGoneRecords($ids: [ID!]!) {
    goneRecords(ids: $ids)
  }
`);

/** A saved report keeps groups of categories by their ids alone. */
type Entry = FilterOption | string;

const isList = (value: unknown): value is Entry[] => Array.isArray(value);
const toId = (entry: Entry) => (typeof entry === 'string' ? entry : entry.value);

/** A screen's filters, which it keeps, without what the household no longer has: what names something gone is no filter. */
export function useExistingFilters<Filters extends object>(filters: Filters): Filters {
  const ids = useMemo(() => Object.values(filters).filter(isList).flat().map(toId), [filters]);
  const skip = ids.length === 0;
  const { data, refetch } = useQuery(GET_GONE_RECORDS, { variables: { ids }, skip });
  useReloadOn(['accounts', 'businesses', 'categories', 'goals', 'household', 'merchants', 'tags'], () =>
    skip ? undefined : refetch(),
  );

  const gone = data?.goneRecords;
  return useMemo(() => {
    if (!gone?.some((id) => ids.includes(id))) return filters;
    return mapValues(filters as Record<string, unknown>, (value) =>
      isList(value) ? value.filter((entry) => !gone.includes(toId(entry))) : value,
    ) as Filters;
  }, [filters, ids, gone]);
}

/** Takes what is gone out of the filters that the store keeps for a screen. */
export function useForgetGone<Filters extends object>(
  select: (state: RootState) => Filters,
  toAction: (filters: Filters) => UnknownAction,
) {
  const dispatch = useDispatch();
  const stored = useSelector(select);
  const existing = useExistingFilters(stored);
  useEffect(() => {
    if (existing !== stored) dispatch(toAction(existing));
  }, [existing, stored, toAction, dispatch]);
}
