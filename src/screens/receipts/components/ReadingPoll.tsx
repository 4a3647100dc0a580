import { useEffect } from 'react';
import { announceChanges } from '@/lib/graphQl/changes';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { RetailSyncStatus } from '@common/generated/graphql';
import { RETAIL_SYNC_QUERY } from '../documents';

const INTERVAL_MS = 750;
const LONGEST_WAIT_MS = 60_000;

/** Follows one receipt while it is read, and draws nothing. Its answers reach every screen through the cache. */
export function ReadingPoll({ syncId }: { syncId: string }) {
  const [start] = usePollQueryUntil(RETAIL_SYNC_QUERY, {
    variables: { syncId },
    pollUntil: ({ retailSync }) => !!retailSync && retailSync.status !== RetailSyncStatus.IN_PROGRESS,
    pollIntervalMs: INTERVAL_MS,
    pollTimeoutMs: LONGEST_WAIT_MS,
    // It may have been matched.
    onComplete: () => announceChanges('receipts', 'transactions'),
  });
  useEffect(() => void start(), [start]);
  return null;
}
