/*
 * Turns the summary query of the household's businesses into options for a picker, with the "none"
 * option as the caller's settings ask, and rebuilds them when the answer or those settings change.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetBusinessEntitiesSummaryDocument } from '@common/generated/graphql';
import { buildBusinessEntityOptions, type NoneOptionSettings } from './businessEntityOptions';

export function useBusinessEntityOptions({
  includeNoneOption,
  noneOptionLabel,
  skip,
}: NoneOptionSettings & { skip?: boolean } = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetBusinessEntitiesSummaryDocument, {
    fetchPolicy: 'cache-first',
    skip,
  });
  const options = useMemo(
    () => buildBusinessEntityOptions(data?.businessEntities ?? [], { includeNoneOption, noneOptionLabel }),
    [data, includeNoneOption, noneOptionLabel],
  );
  // An error beside data already on hand is no failure, since the options can still be shown.
  return { options, isLoadingInitialData, hasFailed: !data && !!error, refetch };
}
