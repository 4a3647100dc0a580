import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useEffect } from 'react';
import { MS_PER_MINUTE, MS_PER_SECOND } from '@common/constants/time';
import { announceChanges } from '@/lib/graphQl/changes';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';

export const SYNC_POLL_INTERVAL_MS = 20 * MS_PER_SECOND;
export const SYNC_POLL_TIMEOUT_MS = 5 * MS_PER_MINUTE;

/** For when banks have been asked, and their answers have changed the household's data. */
export const announceSync = () => announceChanges('accounts', 'transactions', 'investments');

interface Options<Data, Variables> {
  variables?: Variables;
  isSyncing: (data: Data) => boolean;
  isFinished: (data: Data) => boolean;
  onFinish?: () => void;
}

/** Follows a sync to its end: one that the server reports, or one that it has just accepted (`followAccepted`). */
export function useSyncWatch<Data, Variables extends OperationVariables>(
  query: TypedDocumentNode<Data, Variables>,
  { variables, isSyncing, isFinished, onFinish }: Options<NoInfer<Data>, NoInfer<Variables>>,
) {
  const finish = () => {
    announceSync();
    onFinish?.();
  };
  const [startPolling, { data, refetch, isPolling }] = usePollQueryUntil(query, {
    variables,
    // A "syncing" that the cache kept from an earlier visit would announce a refresh that ended long ago.
    fetchPolicy: 'network-only',
    skipWhenNotPolling: false,
    pollIntervalMs: SYNC_POLL_INTERVAL_MS,
    pollTimeoutMs: SYNC_POLL_TIMEOUT_MS,
    pollUntil: isFinished,
    onComplete: finish,
  });

  const isReported = !!data && isSyncing(data);
  useEffect(() => {
    if (isReported) void startPolling();
  }, [isReported, startPolling]);

  const followAccepted = async () => {
    // If this answer is lost, the poll brings the next one.
    const answer = await refetch().catch(() => undefined);
    if (!answer?.data || !isFinished(answer.data)) void startPolling();
    else if (!isPolling) finish();
  };

  return { data, followAccepted };
}
