import { useEffect } from 'react';
import { MS_PER_SECOND } from '@common/constants/time';
import { ForceRefreshOperationState } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { FORCE_REFRESH_OPERATION_QUERY } from '../shared/refresh/documents';
import { announceSync, SYNC_POLL_TIMEOUT_MS } from '../shared/refresh/useSyncWatch';

const OPERATION_POLL_INTERVAL_MS = 4 * MS_PER_SECOND;

/** Follows a refresh of all accounts until it has completed or the caller unmounts. Nothing is sent without an id. */
export function useForceRefreshOperation(operationId: Maybe<string>) {
  const [startPolling, { data, previousData }] = usePollQueryUntil(FORCE_REFRESH_OPERATION_QUERY, {
    variables: { id: operationId ?? '' },
    skip: !operationId,
    skipWhenNotPolling: false,
    pollIntervalMs: OPERATION_POLL_INTERVAL_MS,
    pollTimeoutMs: SYNC_POLL_TIMEOUT_MS,
    pollUntil: ({ forceRefreshOperation }) => forceRefreshOperation?.state === ForceRefreshOperationState.COMPLETED,
    onComplete: announceSync,
  });

  useEffect(() => {
    if (operationId) void startPolling();
  }, [operationId, startPolling]);

  // A failed poll keeps the last counts, but never those of another operation.
  const latest = (data ?? previousData)?.forceRefreshOperation;
  const operation = latest && latest.id === operationId ? latest : null;
  return { operation, isCompleted: operation?.state === ForceRefreshOperationState.COMPLETED };
}
