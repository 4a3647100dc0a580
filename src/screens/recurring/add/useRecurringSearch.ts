/*
 * Starts a search on the server and follows whichever one is running, asking every five seconds
 * for up to three minutes. The query is also read outside polling, and once its data shows an
 * unfinished search, an effect begins the poll. `isOwn` separates a search begun by `start` from
 * others: it is set after the refetch, and cleared when the end or the timeout has been told.
 */
import { useEffect, useMemo, useRef } from 'react';
import { MS_PER_MINUTE, MS_PER_SECOND } from '@common/constants/time';
import {
  Common_TriggerRecurringMerchantSearchDocument as TRIGGER_SEARCH,
  RecurringMerchantSearchDocument as RECURRING_MERCHANT_SEARCH,
  type RecurringMerchantSearchQuery,
} from '@common/generated/graphql';
import { announceChanges } from '@/lib/graphQl/changes';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';

const POLL_INTERVAL_MS = 5 * MS_PER_SECOND;
const POLL_TIMEOUT_MS = 3 * MS_PER_MINUTE;

/** They tell only of a search that `start` began, though the hook follows any that is under way. */
type Callbacks = {
  onDidStartSearch?: () => void;
  /** With the number of merchants that were found, which may be none. */
  onDidFinishSearch?: (createdCount: number) => void;
  onTimeoutReached?: () => void;
  onError?: (error: unknown) => void;
};

/**
 * A missing search counts as unfinished, just like a null `finishedAt`.
 */
const isFinished = ({ recurringMerchantSearch }: RecurringMerchantSearchQuery) => !!recurringMerchantSearch?.finishedAt;

/** The search for recurring merchants in the household's history: `[start, { isInProgress, currentSearch }]`. */
export function useRecurringSearch(callbacks: Callbacks = {}) {
  const trigger = useWrite(TRIGGER_SEARCH);
  const isOwn = useRef(false);

  function finish({ recurringMerchantSearch }: RecurringMerchantSearchQuery) {
    // Runs for searches begun elsewhere too; only the callback below depends on `isOwn`.
    announceChanges('recurring');
    if (isOwn.current) callbacks.onDidFinishSearch?.(recurringMerchantSearch?.createdCount ?? 0);
    // Both `start` and the poll can call `finish`; clearing this keeps a second call from telling
    // the end again.
    isOwn.current = false;
  }

  const [poll, { data, refetch }] = usePollQueryUntil(RECURRING_MERCHANT_SEARCH, {
    skipWhenNotPolling: false,
    pollUntil: isFinished,
    pollIntervalMs: POLL_INTERVAL_MS,
    pollTimeoutMs: POLL_TIMEOUT_MS,
    onComplete: finish,
    onTimeoutReached() {
      if (isOwn.current) callbacks.onTimeoutReached?.();
      isOwn.current = false;
    },
  });

  const search = data?.recurringMerchantSearch;
  const startedAt = search?.startedAt;
  const isInProgress = !!search && !search.finishedAt;
  // `startedAt` is a dependency so that a new search polls even if the one before it never showed
  // as finished.
  useEffect(() => {
    if (startedAt && isInProgress) void poll();
  }, [startedAt, isInProgress, poll]);

  const start = useStableCallback(async () => {
    try {
      await trigger({});
      const { data: latest } = await refetch();
      // Set only after both calls succeeded: if either rejects, `onError` is called and
      // `onDidStartSearch` isn't.
      isOwn.current = true;
      callbacks.onDidStartSearch?.();
      // A short search has ended before the first poll.
      if (latest && isFinished(latest)) finish(latest);
    } catch (error) {
      callbacks.onError?.(error);
    }
  });

  const currentSearch = useMemo(
    () =>
      search && {
        searchStartedAt: search.startedAt,
        searchNextAt: search.nextAt,
        searchFinishedAt: search.finishedAt,
        createdStreamCount: search.createdCount,
      },
    [search],
  );
  return [start, { isInProgress, currentSearch }] as const;
}
