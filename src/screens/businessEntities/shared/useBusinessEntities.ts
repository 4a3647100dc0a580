/*
 * Reads the household's businesses through cache-first queries, as a sorted list or one at a time
 * by id. Both hooks hand on `refetch` so that a screen can offer another try.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetBusinessEntitiesDocument, Common_GetBusinessEntityDocument } from '@common/generated/graphql';
import { getSortedBusinessEntities } from './businessEntityOptions';

/** The household's businesses by name, with their accounts and counts. Pickers use `useBusinessEntityOptions`. */
export function useBusinessEntities({ skip }: { skip?: boolean } = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetBusinessEntitiesDocument, {
    fetchPolicy: 'cache-first',
    skip,
  });
  // Depends on `data` alone, so the array keeps its identity between renders; before an answer it
  // is empty, not undefined.
  const businessEntities = useMemo(() => getSortedBusinessEntities(data?.businessEntities ?? []), [data]);
  return { businessEntities, isLoadingInitialData, error, refetch };
}

export function useBusinessEntity(id?: string | null) {
  const { data, isDataAvailable, isNetworkRequestInFlight, refetch } = useQuery(Common_GetBusinessEntityDocument, {
    variables: { id: id ?? '' },
    fetchPolicy: 'cache-first',
    skip: !id,
  });
  // The previous data would be another business.
  const businessEntity = id && isDataAvailable ? data?.businessEntity : undefined;
  // A request counts as loading just while there is no business to show, so a refetch doesn't
  // bring the loading state back.
  return { businessEntity, isLoadingInitialData: isNetworkRequestInFlight && !businessEntity, refetch };
}
