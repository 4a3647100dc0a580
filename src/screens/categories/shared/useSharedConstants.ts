/*
 * Reads the shared constants cache first and returns them as a pair with the loading state.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetSharedConstantsDocument, type Common_GetSharedConstantsQuery } from '@common/generated/graphql';

/**
 * Stands in until constants arrive, with one identity across renders, so dependents don't see a
 * change.
 */
const NOTHING_YET: NonNullable<Common_GetSharedConstantsQuery['constants']> = {};

/** The server's lists of choices, asked for once: `[constants, { isLoading }]`. */
export function useSharedConstants() {
  const { data, isLoadingInitialData } = useQuery(Common_GetSharedConstantsDocument, { fetchPolicy: 'cache-first' });
  return [data?.constants ?? NOTHING_YET, { isLoading: isLoadingInitialData }] as const;
}
