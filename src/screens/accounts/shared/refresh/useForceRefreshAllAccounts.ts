import { useState } from 'react';
import type { ForceRefreshSource } from '@common/constants/accounts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { FORCE_REFRESH_ALL_ACCOUNTS_MUTATION, FORCE_REFRESH_QUERY } from './documents';
import { getRefreshFailure, type RefreshFailure } from './refreshFailure';
import { useSyncWatch } from './useSyncWatch';

interface Options {
  source: ForceRefreshSource;
  /** The caller tells of the rate limit itself. */
  skipGlobalRateLimitHandler?: boolean;
  beforeStartRefresh?: () => void;
  onDidStartRefresh?: (operationId: string | null) => void;
  /** Also runs at the end of a sync that was already under way. */
  onDidFinishRefresh?: () => void;
  /** For a refused request and for a lost one. */
  onError?: (failure: RefreshFailure) => void;
}

/** The request behind "Refresh all". Screens use `useRefreshAllAccounts`, which also tells the user. */
export function useForceRefreshAllAccounts(options: Options) {
  const { source, skipGlobalRateLimitHandler = false } = options;
  const [error, setError] = useState<string>();
  const requestRefresh = useWrite(FORCE_REFRESH_ALL_ACCOUNTS_MUTATION);
  const { followAccepted } = useSyncWatch(FORCE_REFRESH_QUERY, {
    isSyncing: ({ hasAccountsSyncing }) => hasAccountsSyncing,
    isFinished: ({ hasAccountsSyncing }) => !hasAccountsSyncing,
    onFinish: options.onDidFinishRefresh,
  });

  const refreshAll = useStableCallback(async () => {
    options.beforeStartRefresh?.();
    try {
      const { forceRefreshOperationId } = await requestRefresh(
        { input: { source } },
        { context: { skipGlobalRateLimitHandler } },
      );
      setError(undefined);
      options.onDidStartRefresh?.(forceRefreshOperationId ?? null);
    } catch (refusal) {
      const failure = getRefreshFailure(refusal);
      setError(failure.code ?? undefined);
      return options.onError?.(failure);
    }
    await followAccepted();
  });

  return [refreshAll, { error }] as const;
}
