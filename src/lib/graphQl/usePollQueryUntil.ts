import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useCallback, useEffect, useRef, useState } from 'react';

import { useCurrentReference } from '@/lib/hooks/useCurrentReference';

import { type QueryOptions, useWatchedQuery } from './useQuery';

type PollOptions<TData> = {
  /** Asked about each answer; true ends the polling. */
  pollUntil: (data: TData) => boolean;
  pollIntervalMs?: number;
  /** Counted from the start of polling. Without it, polling goes on until it is done. */
  pollTimeoutMs?: number;
  skipWhenNotPolling?: boolean;
  stopOnTimeout?: boolean;
  onComplete?: (data: TData) => void;
  onTimeoutReached?: (data: TData | undefined) => void;
};

/** Waits for a job on the server. `start()` begins the polling and resolves once it has ended. */
export function usePollQueryUntil<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  {
    pollUntil,
    pollIntervalMs = 500,
    pollTimeoutMs,
    skipWhenNotPolling = true,
    stopOnTimeout = true,
    onComplete,
    onTimeoutReached,
    ...options
  }: PollOptions<NoInfer<TData>> & Omit<QueryOptions<NoInfer<TData>, NoInfer<TVariables>>, 'onCompleted' | 'onError'>,
) {
  const [isPolling, setIsPolling] = useState(false);
  const {
    startPolling: _startPolling,
    stopPolling: _stopPolling,
    ...result
  } = useWatchedQuery(query, {
    ...options,
    skip: options.skip || (skipWhenNotPolling && !isPolling),
    pollInterval: isPolling ? pollIntervalMs : 0,
  });
  const { data, loading } = result;
  const latest = useCurrentReference({ data, pollUntil, onComplete, onTimeoutReached });
  const waiting = useRef<(() => void)[]>([]);

  const start = useCallback(() => {
    setIsPolling(true);
    return new Promise<void>((resolve) => waiting.current.push(resolve));
  }, []);

  const stop = useCallback(() => {
    setIsPolling(false);
    waiting.current.splice(0).forEach((resolve) => resolve());
  }, []);

  // Only answers count: what the cache holds at the start may be the end of an earlier job.
  const previous = useRef({ data, loading });
  useEffect(() => {
    const isAnswer = !loading && (previous.current.loading || previous.current.data !== data);
    previous.current = { data, loading };
    if (isPolling && isAnswer && data && latest.current.pollUntil(data)) {
      stop();
      latest.current.onComplete?.(data);
    }
  }, [data, loading, isPolling, latest, stop]);

  useEffect(() => {
    if (!isPolling || pollTimeoutMs === undefined) return;
    const timer = setTimeout(() => {
      if (stopOnTimeout) stop();
      latest.current.onTimeoutReached?.(latest.current.data);
    }, pollTimeoutMs);
    return () => clearTimeout(timer);
  }, [isPolling, pollTimeoutMs, stopOnTimeout, latest, stop]);

  return [start, { ...result, isPolling }] as const;
}
