/*
 * Loads the migration answer, retries with growing pauses while there is an error and no data, and
 * returns the derived state.
 */
import type { WatchQueryFetchPolicy } from '@apollo/client';
import { useEffect, useMemo, useRef } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY } from '@common/generated/graphql';
import { getLegacyGoalsState } from './legacyGoals';

const FIRST_RETRY_MS = 2000;
const LONGEST_RETRY_MS = 60_000;

/** Whether the household's earlier goals were moved to savings goals. A failure says nothing, so it keeps asking. */
export function useLegacyGoalsState({
  fetchPolicy = 'cache-and-network',
}: { fetchPolicy?: WatchQueryFetchPolicy } = {}) {
  const { data, error, refetch } = useQueryWithCacheExpiration(LEGACY_GOALS_MIGRATION_QUERY, {
    cacheExpiration: { minutes: 10 },
    fetchPolicy,
  });
  const retries = useRef(0);

  useEffect(() => {
    // Data from the cache is enough to stop the retries, even if the latest request failed.
    if (data || !error) return;
    const timer = setTimeout(
      () => {
        // The pauses run 2, 4, 8, 16 and 32 seconds, then stay at 60, since 64 is over the limit.
        // The count isn't set back after a success.
        retries.current += 1;
        void refetch();
      },
      Math.min(FIRST_RETRY_MS * 2 ** retries.current, LONGEST_RETRY_MS),
    );
    return () => clearTimeout(timer);
  }, [data, error, refetch]);

  // An error is passed on only while there is no data to show.
  return useMemo(
    () => ({ ...getLegacyGoalsState(data), error: data ? undefined : error, refetch }),
    [data, error, refetch],
  );
}
