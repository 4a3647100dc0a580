/*
 * Collects the ids that the filters mention, asks the server which of them are gone, and returns
 * the filters without those. The question is repeated when one of the listed kinds of record
 * changes. The caller's own object is never altered.
 */
import { mapValues } from 'es-toolkit';
import { useMemo } from 'react';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { FilterOption } from '@common/lib/filterOptions';

const GET_GONE_RECORDS = gql(`
  query Mobile_GetGoneRecords($ids: [ID!]!) {
    goneRecords(ids: $ids)
  }
`);

/** A saved report keeps groups of categories by their ids alone. */
type Entry = FilterOption | string;

/**
 * Any array counts as a list of entries, so ids in it are asked about; a text such as 'rent' is
 * not.
 */
const isList = (value: unknown): value is Entry[] => Array.isArray(value);
const toId = (entry: Entry) => (typeof entry === 'string' ? entry : entry.value);

/** A screen's filters, which it keeps, without what the household no longer has: what names something gone is no filter. */
export function useExistingFilters<Filters extends object>(filters: Filters): Filters {
  const { needsReviewByUser: reviewer } = filters as { needsReviewByUser?: string | null };
  // A missing reviewer adds an empty array, which `flat` removes.
  const ids = useMemo(
    () => [...Object.values(filters).filter(isList), reviewer ?? []].flat().map(toId),
    [filters, reviewer],
  );
  // With no ids there is nothing to ask, neither at first nor on a reload.
  const skip = ids.length === 0;
  const { data, refetch } = useQuery(GET_GONE_RECORDS, { variables: { ids }, skip });
  useReloadOn(['accounts', 'businesses', 'categories', 'goals', 'household', 'merchants', 'tags'], () =>
    skip ? undefined : refetch(),
  );

  const gone = data?.goneRecords;
  return useMemo(() => {
    // Returns the very same object before an answer or when nothing is gone, so that memos and
    // effects depending on it don't run again.
    if (!gone?.some((id) => ids.includes(id))) return filters;
    const left = mapValues(filters as Record<string, unknown>, (value) =>
      isList(value) ? value.filter((entry) => !gone.includes(toId(entry))) : value,
    ) as Filters;
    // The flag goes with its reviewer: left alone, `needsReview` would still filter, but for more
    // than was chosen.
    return reviewer && gone.includes(reviewer) ? { ...left, needsReview: null, needsReviewByUser: null } : left;
  }, [filters, ids, reviewer, gone]);
}
