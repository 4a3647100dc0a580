import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useState } from 'react';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import {
  Common_GetFinancialInsightsDocument,
  Common_GetLatestFinancialInsightRunDocument,
  RunStatusEnum,
  type Common_GetLatestFinancialInsightRunQuery,
} from '@common/generated/graphql';

const INTERVAL_MS = 10_000;
const TIMEOUT_MS = 600_000;

interface Options {
  skip?: boolean;
  onComplete?: (foundCount: number) => void;
  /** The poll goes on after it. */
  onTimeout?: () => void;
  onError?: (error: Error) => void;
}

/** A later run counts only what it has added to the list. */
function isLatestRunDone({ financialInsightRuns: [run], financialInsights }: Common_GetLatestFinancialInsightRunQuery) {
  if (run?.status === RunStatusEnum.FAILED) return true;
  return run?.status === RunStatusEnum.COMPLETED && financialInsights.length >= run.insightsGeneratedCount;
}

/** Follows the latest run to its end, and then has every list of insights on screen loaded again. */
export function useFinancialInsightsPollingBase({ skip = false, onComplete, onTimeout, onError }: Options) {
  const client = useApolloClient();
  const [wasRefused, setWasRefused] = useState(false);

  async function finish({ financialInsightRuns: [run] }: Common_GetLatestFinancialInsightRunQuery) {
    await client.refetchQueries({ include: [Common_GetFinancialInsightsDocument] }).catch(noop);
    if (run?.status === RunStatusEnum.COMPLETED) return onComplete?.(run.insightsGeneratedCount);
    onError?.(new Error(run?.errorMessage || 'Financial insights generation failed.'));
  }

  const [start, { error, isPolling, refetch }] = usePollQueryUntil(Common_GetLatestFinancialInsightRunDocument, {
    fetchPolicy: 'network-only',
    skip: wasRefused,
    pollIntervalMs: INTERVAL_MS,
    pollTimeoutMs: TIMEOUT_MS,
    stopOnTimeout: false,
    pollUntil: isLatestRunDone,
    onComplete: (data) => void finish(data),
    onTimeoutReached: onTimeout,
  });

  useEffect(() => {
    if (skip) return;
    setWasRefused(false);
    void start();
  }, [skip, start]);

  // A lost connection comes back; what the server refuses ends the poll.
  const end = useEffectEvent((refusal: Error) => {
    setWasRefused(true);
    onError?.(refusal);
  });
  useEffect(() => {
    if (CombinedGraphQLErrors.is(error)) end(error);
  }, [error]);

  return { isPolling, refetch };
}
