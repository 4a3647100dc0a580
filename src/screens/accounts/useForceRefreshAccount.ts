import { useState } from 'react';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { ForceRefreshSource } from '@common/constants/accounts';
import { FORCE_REFRESH_ACCOUNT_MUTATION, FORCE_REFRESH_ACCOUNT_QUERY } from './shared/refresh/documents';
import { getRefreshFailure, type RefreshFailure } from './shared/refresh/refreshFailure';
import { useSyncWatch } from './shared/refresh/useSyncWatch';

interface Options {
  source: ForceRefreshSource;
  beforeStartRefresh?: () => unknown;
  onDidStartRefresh?: () => void;
  /** Also runs at the end of a sync that was already under way. */
  onDidFinishRefresh?: () => void;
}

/**
 * Asks the institution for one account's latest data. `refresh` never rejects for a refused or lost request:
 * `failure` then tells of it, and `error` holds its code, until a later request is accepted.
 */
export function useForceRefreshAccount(accountId: string, options: Options) {
  const [failure, setFailure] = useState<RefreshFailure>();
  const requestRefresh = useWrite(FORCE_REFRESH_ACCOUNT_MUTATION);
  const { data, followAccepted } = useSyncWatch(FORCE_REFRESH_ACCOUNT_QUERY, {
    variables: { accountId },
    isSyncing: ({ account }) => account?.hasSyncOrRecentRefreshRequest === true,
    isFinished: ({ account }) => account?.hasSyncOrRecentRefreshRequest === false,
    onFinish: options.onDidFinishRefresh,
  });

  const refresh = useStableCallback(async () => {
    await options.beforeStartRefresh?.();
    try {
      await requestRefresh({ input: { accountId, source: options.source } });
    } catch (error) {
      return setFailure(getRefreshFailure(error));
    }
    setFailure(undefined);
    options.onDidStartRefresh?.();
    await followAccepted();
  });

  return [
    refresh,
    {
      canBeForceRefreshed: !!data?.account?.canBeForceRefreshed,
      hasSyncOrRecentRefreshRequest: !!data?.account?.hasSyncOrRecentRefreshRequest,
      error: failure?.code ?? undefined,
      failure,
    },
  ] as const;
}
