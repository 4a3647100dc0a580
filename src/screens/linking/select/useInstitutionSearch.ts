import { useState } from 'react';
import type { TypedDocumentNode } from '@apollo/client';
import type {
  Mobile_SearchInstitutionsQueryQuery,
  Mobile_SearchInstitutionsQueryQueryVariables,
} from '@common/generated/graphql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useSupportedDataProviders } from '../useSupportedDataProviders';

const QUIET_MS = 300;

/** Searches once the typing has paused. An empty text, which asks nothing, counts at once. */
export function useInstitutionSearch(
  query: TypedDocumentNode<Mobile_SearchInstitutionsQueryQuery, Mobile_SearchInstitutionsQueryQueryVariables>,
  initialSearch = '',
) {
  const [search, setSearch] = useState(initialSearch);
  const settled = useDebounce(search, QUIET_MS);
  const debouncedSearch = search && settled;
  const dataProviders = useSupportedDataProviders();
  const { data, isDataAvailable, error, refetch, isLoadingInitialData } = useQuery(query, {
    variables: { search: debouncedSearch, dataProviders },
    skip: !debouncedSearch,
  });
  // A search that failed hasn't shown that there is no such institution.
  const { screenError } = useScreenRetry({ error: !isDataAvailable && error, retryFn: refetch });
  return {
    search,
    setSearch,
    /** Nothing until there is a text to search for. */
    found: debouncedSearch
      ? {
          search: debouncedSearch,
          institutions: data?.allInstitutions ?? [],
          isLoading: isLoadingInitialData,
          screenError,
        }
      : undefined,
  };
}
