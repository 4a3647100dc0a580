import type { UnknownAction } from '@reduxjs/toolkit';
import { mapValues } from 'es-toolkit';
import { useEffect, useMemo } from 'react';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useDispatch, useSelector } from '@/state/hooks';
import type { RootState } from '@/state/types';
import { getOptionValues, type FilterOption } from '@common/lib/filterOptions';

const GET_GONE_RECORDS = gql(`
  query Mobile_GetGoneRecords($ids: [ID!]!) {
    goneRecords(ids: $ids)
  }
`);

const areOptions = (value: unknown): value is FilterOption[] => Array.isArray(value);

/** A screen's filters, which it keeps, without what the household no longer has: what names something gone is no filter. */
export function useExistingFilters<Filters extends object>(filters: Filters): Filters {
  const ids = useMemo(() => getOptionValues(Object.values(filters).filter(areOptions).flat()), [filters]);
  const skip = ids.length === 0;
  const { data, refetch } = useQuery(GET_GONE_RECORDS, { variables: { ids }, skip });
  useReloadOn(['accounts', 'businesses', 'categories', 'goals', 'household', 'merchants', 'tags'], () =>
    skip ? undefined : refetch(),
  );

  const gone = data?.goneRecords;
  return useMemo(() => {
    if (!gone?.some((id) => ids.includes(id))) return filters;
    const keep = ({ value }: FilterOption) => !gone.includes(value);
    return mapValues(filters as Record<string, unknown>, (value) =>
      areOptions(value) ? value.filter(keep) : value,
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
