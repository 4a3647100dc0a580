import { useEffect, useMemo, useRef } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY } from '@common/generated/graphql';
import { getLegacyGoalsState } from './legacyGoals';

const FIRST_RETRY_MS = 2000;
const LONGEST_RETRY_MS = 60_000;

/** Whether the household's earlier goals were moved to savings goals. A failure says nothing, so it keeps asking. */
export function useLegacyGoalsState() {
  const { data, error, refetch } = useQuery(LEGACY_GOALS_MIGRATION_QUERY);
  const retries = useRef(0);

  useEffect(() => {
    if (data || !error) return;
    const timer = setTimeout(
      () => {
        retries.current += 1;
        void refetch();
      },
      Math.min(FIRST_RETRY_MS * 2 ** retries.current, LONGEST_RETRY_MS),
    );
    return () => clearTimeout(timer);
  }, [data, error, refetch]);

  return useMemo(
    () => ({ ...getLegacyGoalsState(data), error: data ? undefined : error, refetch }),
    [data, error, refetch],
  );
}
