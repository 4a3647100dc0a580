/*
 * Watches in the background for an insights run to end and then shows a toast that leads to the
 * advice screen. The run's status comes from the insights query, the waiting is left to
 * useFinancialInsightsPollingBase, and the numbers for analytics are read from the Apollo cache.
 * Households that haven't opted in cause neither the query nor the poll.
 */
import { useApolloClient } from '@apollo/client/react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { followLink } from '@/navigation/links/followLink';
import { showAlert } from '@/platform/alert';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { AgenticEventNames } from '@common/constants/analytics';
import { CONTINUOUS_MONITORING_ONBOARDING as COPY } from '@common/copy/continuousMonitoringOnboarding';
import { FOUND_MONEY_WIDGET } from '@common/copy/foundMoneyWidget';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Common_GetFinancialInsightsDocument } from '@common/generated/graphql';
import { ACTIVE_STATUSES, isActiveRun } from '../constants';
import { useFinancialInsights } from './useFinancialInsights';
import { useFinancialInsightsPollingBase } from './useFinancialInsightsPollingBase';

const FOUND = { title: COPY.TOAST_READY_TITLE, description: COPY.TOAST_READY_DESCRIPTION };
const NOTHING_FOUND = {
  title: FOUND_MONEY_WIDGET.NO_OPPORTUNITIES_EMPTY_TITLE,
  description: FOUND_MONEY_WIDGET.NO_OPPORTUNITIES_EMPTY_DESCRIPTION,
};

/** Waits for a run that is under way, and says when its savings are there, whichever screen is in front. */
export function useFinancialInsightsPolling() {
  const client = useApolloClient();
  const toast = useToast(QelToast, { timeout: 10_000 });
  // An unknown preference counts as not opted in, so nothing is asked for until it is there.
  const isOptedIn = useHouseholdPreference('continuousFinancialMonitoringEnabled') ?? false;
  const { latestRunStatus } = useFinancialInsights({ skip: !isOptedIn });

  function view() {
    toast.close();
    followLink('advice');
  }

  useFinancialInsightsPollingBase({
    skip: !isOptedIn || !isActiveRun(latestRunStatus),
    // The base hook reloads the insights before it calls this, so the cache can already hold the
    // summary from after the run.
    onComplete(foundCount) {
      // These have to equal the default statuses of useFinancialInsights, because Apollo keeps a
      // separate cache entry for each set of variables.
      const variables = { statuses: ACTIVE_STATUSES };
      const summary = client.readQuery({
        query: Common_GetFinancialInsightsDocument,
        variables,
      })?.financialInsightSummary;
      // Without a cached summary only the tracking is left out; the toast still opens.
      if (summary) {
        track(AgenticEventNames.AnalysisCompleted, {
          savingsAmount: Math.round(summary.totalIdentifiedSavingsLow),
          recommendationCount: summary.newCount,
        });
      }
      const texts = foundCount > 0 ? FOUND : NOTHING_FOUND;
      toast.open({ ...texts, actions: [{ text: COPY.TOAST_READY_ACTION, onPress: view }] });
    },
    onError: () => showAlert(GENERAL_ERROR_MESSAGE),
  });
}
