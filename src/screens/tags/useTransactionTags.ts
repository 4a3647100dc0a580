import type { WatchQueryFetchPolicy } from '@apollo/client';
import { useCallback, useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { Common_GetHouseholdTransactionTagsQueryVariables as Variables } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { GET_HOUSEHOLD_TAGS } from './documents';
import { sortTags } from './tags';

/** The household's tags in its own order, from the cache where it can. */
export function useTransactionTags(variables?: Variables, fetchPolicy: WatchQueryFetchPolicy = 'cache-first') {
  const { data, error, isLoadingInitialData, isNetworkRequestInFlight, refetch } = useQuery(GET_HOUSEHOLD_TAGS, {
    variables,
    fetchPolicy,
  });
  useReloadOn(variables?.includeTransactionCount ? ['tags', 'transactions'] : ['tags'], refetch);

  const tags = useMemo(() => sortTags(data?.householdTransactionTags ?? []), [data]);
  const getTags = useCallback((ids: Maybe<readonly string[]>) => tags.filter(({ id }) => ids?.includes(id)), [tags]);

  return {
    tags,
    getTags,
    isLoadingInitialData,
    isNetworkRequestInFlight,
    /** `tags` is empty for lack of an answer, not because the household has none. */
    hasFailed: !data && !!error,
    refetch,
  };
}
