/*
 * Shows the current month's budget as a dashboard card, or an invitation to create one.
 * useBudgetData supplies the figures, the loading flag and the error, while the tab manager
 * supplies the chosen view and the menu that changes it. That one view goes both to the overview
 * and to the insights button, so the two agree. The header and the button of the empty state open
 * the budget through the same function.
 */
import { DateTime } from 'luxon';
import { useState } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { track } from '@/lib/analytics/analytics';
import { BudgetOverview } from '@/screens/budget/components/BudgetOverview';
import { TotalsSkeleton } from '@/screens/budget/components/TotalsSkeleton';
import { BudgetScreenRoute } from '@/screens/budget/routes';
import { useBudgetData } from '@/screens/budget/useBudgetData';
import { useBudgetOverviewTabManager } from '@/screens/budget/useBudgetOverviewTabManager';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { AppScreenSource, DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { getBudgetWidgetInsightsProps } from '@common/lib/dashboard/insightsPrompts';
import { toISODate } from '@common/lib/dates';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';

/**
 * Opening, tracking and the lifecycle all report under this one name.
 */
const WIDGET = DashboardWidgetName.PLAN;

/** This month's budget in the view that was chosen last, here or in the budget itself. */
export function BudgetDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  // Worked out once, so the month keeps its identity from draw to draw and doesn't move on while
  // the card is mounted. DashboardScreen mounts its cards anew when its day changes, and only then
  // does a new month appear.
  const [month] = useState(() => DateTime.now().startOf('month'));
  const { isOn: isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  const budget = useBudgetData(month, { shouldUseMockData, isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled });
  const { currentTab, contextMenuActions } = useBudgetOverviewTabManager({
    // Reports a switch of view with the view that was left and the one that was chosen.
    onTabChange: (from, to) =>
      track(DashboardEventNames.DashboardWidgetUpdated, { type: WIDGET, filter_name: 'view', from, to }),
  });
  // The other cards don't wait for the budget.
  useDashboardWidgetLifecycle(WIDGET, false);

  const openBudget = () => open(BudgetScreenRoute, { backButton: true });

  // The loading flag and the error have to reach the card, because the children can't tell these
  // states from a missing budget: without data, hasBudget is undefined and the choice below falls
  // to "No budget".
  return (
    <DashboardCard
      testID="dashboard-budget"
      title="Budget"
      subtitle={month.toFormat('MMMM', { locale: 'en-US' })}
      pressLabel="See your budget"
      onPress={openBudget}
      getData={() => budget.refetch()}
      isLoading={budget.isLoadingInitialData}
      loadingView={<TotalsSkeleton />}
      widgetError={budget.error && { message: ERROR_MESSAGES.BUDGET }}
      showEmptyState={shouldUseMockData}
      headerAccessory={
        <DashboardInsightsButton
          {...getBudgetWidgetInsightsProps(toISODate(month), currentTab)}
          source={AppScreenSource.DashboardWidgetBudget}
        />
      }
      contextMenu={{ actions: contextMenuActions }}
    >
      {budget.budgetStatusData?.hasBudget ? (
        <View className="pt-sm">
          <BudgetOverview date={month} data={budget.budgetSummaryData} currentTab={currentTab} />
        </View>
      ) : (
        <QelEmpty
          icon={<Icon name="map" size={24} color="content.secondary" />}
          title="No budget"
          description="Create a budget to keep track of your income and expenses."
          className="grow"
        >
          <QelEmpty.Actions>
            <QelButton size="md" onPress={openBudget}>
              Create budget
            </QelButton>
          </QelEmpty.Actions>
        </QelEmpty>
      )}
    </DashboardCard>
  );
}
