/*
 * Joins the household's goals with the dashboard's configuration, for both the card and its
 * settings screen. Reading goes from the query through the active goals to the enabled ids; saving
 * writes the ids back as comma-separated text and then reports the change to analytics.
 */
import { partition } from 'es-toolkit';
import { useMemo } from 'react';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES } from '@/screens/savingsGoals/shared/documents';
import { DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';
import { useDashboardConfig } from '../useDashboardConfig';
import { readEnabledGoalIds } from './goalFilter';

const WIDGET = DashboardWidgetName.SAVINGS_GOALS;

/** The household's active goals, and which of them the dashboard shows. */
export function useSavingsGoalDashboardWidget(shouldUseMockData: boolean) {
  const [config, updateConfig] = useDashboardConfig('mobile', { fetchPolicy: 'cache-first' });
  const query = useMockableQuery(GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES, shouldUseMockData);
  useReloadOn(['goals', 'accounts', 'transactions'], query.refetch);

  // The zeros stand in until the query has answered, so the totals below are numbers from the
  // first render on.
  const { savingsGoals, currentTotalBalanceForGoals: currentTotal = 0, goalsBalanceThisMonth = 0 } = query.data ?? {};
  const goals = useMemo(() => filterOutArchivedSavingsGoalsAndSortByPriority(savingsGoals ?? []), [savingsGoals]);
  const enabledGoalIds = readEnabledGoalIds(config.widgets[WIDGET]?.filter, goals);

  async function saveEnabledGoalIds(ids: readonly string[]) {
    // Built from the configuration handed in, so the other widgets keep their settings. The
    // default for enabled comes before the spread, so a stored value wins over it, while the
    // filter comes last and is replaced.
    const setFilter = (current: typeof config) => ({
      ...current,
      widgets: {
        ...current.widgets,
        [WIDGET]: { enabled: true, ...current.widgets[WIDGET], filter: ids.join(',') },
      },
    });
    // Awaited first, so that a write that fails is not tracked as an update.
    await updateConfig(setFilter, true);
    const [shown, hidden] = partition(goals, ({ id }) => ids.includes(id));
    track(DashboardEventNames.DashboardWidgetUpdated, {
      type: WIDGET,
      goals_shown: shown.map(({ name }) => name),
      goals_hidden: hidden.map(({ name }) => name),
    });
  }

  // The total at the month's start is worked out backwards: 500 now less 50 from this month is
  // 450. An error is passed on only when there is no data, so a failed reload leaves the goals on
  // screen.
  return {
    goals,
    enabledGoalIds,
    currentTotal,
    startTotal: currentTotal - goalsBalanceThisMonth,
    isLoading: query.isLoadingInitialData,
    error: query.data ? undefined : query.error,
    refetch: query.refetch,
    // Returns nothing to wait for; a failure ends in the alert instead of an unhandled rejection.
    updateEnabledGoalIds: (ids: readonly string[]) => void saveEnabledGoalIds(ids).catch(alertFailedWrite),
  };
}

export type DashboardGoal = ReturnType<typeof useSavingsGoalDashboardWidget>['goals'][number];
