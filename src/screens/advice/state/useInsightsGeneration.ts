import { noop } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Common_SetFinancialInsightsEnabledDocument,
  RunStatusEnum,
  type InsightStatusEnum,
} from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import { isActiveRun } from '../constants';
import { useFinancialInsights } from './useFinancialInsights';

/** How long a run may take before the app says that it takes longer than usual. */
const GENERATING_OVERDUE_THRESHOLD_MS = 11 * 60_000;

function useIsOverdue(startedAt: string | null) {
  const [overdue, setOverdue] = useState<string>();
  useEffect(() => {
    if (!startedAt) return;
    const passedMs = Date.now() - parseISODate(startedAt).toMillis();
    const timer = setTimeout(() => setOverdue(startedAt), Math.max(GENERATING_OVERDUE_THRESHOLD_MS - passedMs, 0));
    return () => clearTimeout(timer);
  }, [startedAt]);
  return startedAt !== null && overdue === startedAt;
}

interface Options {
  isOptedIn: boolean;
  statuses?: InsightStatusEnum[];
  skip?: boolean;
}

/** The insights, whether a run is looking for more, and the opt-in that starts the first one. */
export function useInsightsGeneration({ isOptedIn, statuses, skip = false }: Options) {
  const [isOptingIn, setIsOptingIn] = useState(false);
  const setEnabled = useWrite(Common_SetFinancialInsightsEnabledDocument);
  const list = useFinancialInsights({ statuses, skip: skip || !isOptedIn });
  const { insights, summary, latestRunStatus, latestRunCreatedAt, expectedInsightsCount, refetch } = list;

  // The run may have ended between the reading of the list and that of the run.
  const isListBehind =
    latestRunStatus === RunStatusEnum.COMPLETED &&
    expectedInsightsCount > 0 &&
    insights.length === 0 &&
    !summary?.completedCount;
  useEffect(() => {
    if (isListBehind) refetch().catch(noop);
  }, [isListBehind, refetch]);

  const isGenerating = isOptingIn || (isOptedIn && (isActiveRun(latestRunStatus) || isListBehind));

  const startGeneration = useStableCallback(async () => {
    setIsOptingIn(true);
    try {
      const payload = await setEnabled({ input: { enabled: true } });
      // From here on the run itself tells, in whatever state the list shows it.
      refetch()
        .catch(noop)
        .finally(() => setIsOptingIn(false));
      return payload;
    } catch (error) {
      setIsOptingIn(false);
      throw error;
    }
  });

  return {
    insights,
    summary,
    latestRunStatus,
    isLatestRunOnNothing: list.isLatestRunOnNothing,
    isGenerating,
    isGeneratingOverdue: useIsOverdue(isGenerating && !isOptingIn ? latestRunCreatedAt : null),
    isOptingIn,
    isLoading: list.isLoading && !isOptingIn,
    error: list.error,
    refetch,
    startGeneration,
  };
}
