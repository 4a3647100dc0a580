/*
 * Joins two sources into one object for display: the household's preferences and the state of the
 * insights run. The preferences supply the opt-in, which goes into the generation hook and then,
 * with the run's own fields, into the derived state. Starting and reloading act on the same two
 * sources, so callers need to know neither.
 */
import { noop } from 'es-toolkit';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { AgenticEventNames, type AgenticSource } from '@common/constants/analytics';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { ALL_VISIBLE_STATUSES, isActive } from './constants';
import { getRemainingPotentialFromActiveInsights } from './insights';
import { getInsightsState } from './insightsState';
import { useInsightsGeneration } from './state/useInsightsGeneration';

/** The household's advice, as its screen and its dashboard card both show it. */
export function useAdvice(source: (typeof AgenticSource)[keyof typeof AgenticSource]) {
  const toast = useToast(QelToast);
  const preferences = useHouseholdPreferences();
  // Counts as not opted in until the preferences are there.
  const isOptedIn = preferences.householdPreferences?.continuousFinancialMonitoringEnabled ?? false;
  const generation = useInsightsGeneration({ isOptedIn, statuses: ALL_VISIBLE_STATUSES });
  const { insights, summary, isGenerating, isLoading, refetch, startGeneration } = generation;

  const completedCount = summary?.completedCount ?? 0;
  // A preferences error matters only while there are no preferences to show, so a failed refresh
  // over loaded ones is left out. The run's own error goes first.
  const error = generation.error ?? (preferences.householdPreferences ? undefined : preferences.error);
  const state = getInsightsState({
    ...generation,
    isOptedIn,
    hasError: error !== undefined,
    completedInsightCount: completedCount,
  });

  /** Rejects when the run couldn't be started, once that has been told. */
  async function start() {
    // Tracked before the attempt, so a start that fails is counted as well.
    track(AgenticEventNames.AgenticAnalysisStarted, { source });
    try {
      await startGeneration();
    } catch (failure) {
      alertFailedWrite(failure, { toast, title: GENERAL_ERROR_MESSAGE });
      // Passed on after the alert, so that an awaiting caller doesn't carry on as if the run had
      // begun.
      throw failure;
    }
  }

  async function reload() {
    // Preferences that are already there are kept; only missing ones are fetched again.
    if (!preferences.householdPreferences) await preferences.refetch();
    if (isOptedIn) await refetch();
  }

  // During a run isLoading is false, even if a source is still loading, so that the state of the
  // run can show instead.
  return {
    state,
    /** Taken for granted until it is known. */
    isAiEnabled: preferences.householdPreferences?.aiAssistantEnabled ?? true,
    insights,
    isOptingIn: generation.isOptingIn,
    isGeneratingOverdue: generation.isGeneratingOverdue,
    isLoading: !isGenerating && (preferences.isLoadingInitialData || isLoading),
    error,
    totalCapturedSavings: summary?.totalCapturedSavings ?? 0,
    remainingPotential: getRemainingPotentialFromActiveInsights(insights),
    completedCount,
    activeCount: insights.filter(isActive).length,
    start,
    // For callers that don't wait. The failure has been told by then, and swallowing it here
    // avoids an unhandled rejection.
    startQuietly: () => void start().catch(noop),
    reload,
  };
}
