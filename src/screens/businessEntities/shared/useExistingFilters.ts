/*
 * Drops from a screen's filters the owners and businesses that no longer exist. Each of the two
 * lists is checked against its own cache-first query, and the result goes back in the shape it
 * came in.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { Common_GetBusinessEntitiesSummaryDocument } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { FilterOption } from '@common/lib/filterOptions';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';

interface Filters {
  ownershipSet?: FilterOption[] | null;
  businessEntities?: FilterOption[] | null;
}

function isGone(records: readonly { id: string }[] | undefined, noneValue: string) {
  // Until the records are there, nothing counts as gone; otherwise every chosen option would be
  // dropped while the query loads.
  if (!records) return () => false;
  // The none value belongs to no record, so it is added by hand. With records `a` and `b`, an
  // option `c` is gone, while the none value stays.
  const values = new Set([noneValue, ...records.map(({ id }) => id)]);
  return ({ value }: FilterOption) => !values.has(value);
}

/** A screen's filters, which it keeps, without the businesses and the members that the household no longer has. */
export function useExistingFilters<Values extends Filters>(filters: Values): Values {
  const { ownershipSet, businessEntities } = filters;
  const fetchPolicy = 'cache-first';
  // An empty or absent filter has nothing to check, so its query is skipped.
  const members = useQuery(HOUSEHOLD_MEMBERS_QUERY, { fetchPolicy, skip: !ownershipSet?.length });
  const businesses = useQuery(Common_GetBusinessEntitiesSummaryDocument, {
    fetchPolicy,
    skip: !businessEntities?.length,
  });
  const users = members.data?.myHousehold.users;
  const entities = businesses.data?.businessEntities;

  return useMemo(() => {
    const isOwnerGone = isGone(users, OWNERSHIP_SHARED_VALUE);
    const isBusinessGone = isGone(entities, BUSINESS_ENTITY_NONE_VALUE);
    // Hands back the very same object when nothing is gone, so that effects and memos keyed on the
    // filters don't run again.
    if (!ownershipSet?.some(isOwnerGone) && !businessEntities?.some(isBusinessGone)) return filters;
    return {
      ...filters,
      ownershipSet: ownershipSet?.filter((option) => !isOwnerGone(option)),
      businessEntities: businessEntities?.filter((option) => !isBusinessGone(option)),
    };
  }, [filters, ownershipSet, businessEntities, users, entities]);
}
