/*
 * Reads the insights, their summary and the latest run with a single query, and flattens the
 * answer into values that are usable before it arrives. The polling hook reloads this same
 * document when a run ends, which brings the new list to the screens that use it.
 */
import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import {
  Common_GetFinancialInsightsDocument,
  type Common_GetFinancialInsightsQuery,
  type Common_GetFinancialInsightsQueryVariables,
  type InsightStatusEnum,
} from '@common/generated/graphql';
import { ACTIVE_STATUSES } from '../constants';

type Options = Pick<
  QueryOptions<Common_GetFinancialInsightsQuery, Common_GetFinancialInsightsQueryVariables>,
  'skip' | 'onError'
> & { statuses?: InsightStatusEnum[] };

/** The insights of these statuses, the sums of all, and the latest run. */
export function useFinancialInsights({ statuses = ACTIVE_STATUSES, skip = false, onError }: Options = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetFinancialInsightsDocument, {
    variables: { statuses },
    skip,
    onError,
  });
  // Only the first run in the answer is looked at. Without data or without a run this is
  // undefined, which gives null for the status and date, 0 for the expected count, and false for a
  // run on nothing.
  const latestRun = data?.financialInsightRuns[0];
  return {
    insights: data?.financialInsights ?? [],
    summary: data?.financialInsightSummary,
    latestRunStatus: latestRun?.status ?? null,
    latestRunCreatedAt: latestRun?.createdAt ?? null,
    /** Whether the run had no regular payment to look through. */
    isLatestRunOnNothing: latestRun?.expenseCount === 0,
    expectedInsightsCount: latestRun?.insightsGeneratedCount ?? 0,
    isLoading: isLoadingInitialData,
    error,
    refetch,
  };
}
