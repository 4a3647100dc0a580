/*
 * Draws the dashboard's card for savings goals. The shared hook supplies the active goals, the
 * enabled ids and the month's totals; the card narrows these to the rows to draw, or to one of two
 * empty states. Presses lead to the list of goals, to a single goal or to the settings modal. The
 * feature's status decides whether there is a card at all.
 */
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { useNavigation } from '@/navigation/useNavigation';
import { GoalDetailsScreenRoute, GoalsScreenRoute } from '@/screens/savingsGoals/routes';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { Font } from '@/theme/typography';
import { AppScreenSource } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { GOALS } from '@common/copy/earlierGoals';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getGoalsDashboardWidgetInsightsContent } from '@common/lib/dashboard/insightsPrompts';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import { SavingsGoalWidgetSettingsScreenRoute } from '../routes';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { MAX_DISPLAY_COUNT } from './goalFilter';
import { GOAL_ROW_HEIGHT, SavingsGoalDashboardRow } from './SavingsGoalDashboardRow';
import { useSavingsGoalDashboardWidget } from './useSavingsGoalDashboardWidget';

const WIDGET = DashboardWidgetName.SAVINGS_GOALS;
/**
 * Two texts for two cases: the household has no active goals, or it has some but none is enabled
 * for the card.
 */
const { EMPTY, NO_GOALS_ENABLED } = SAVINGS_GOALS.DASHBOARD_CARD;

/**
 * Both empty states share this layout and differ in their words and in where the button leads.
 */
function NoGoals({ copy, onPress }: { copy: typeof EMPTY; onPress: () => void }) {
  return (
    <QelEmpty
      icon={<Icon name="target" size={24} color="content.secondary" />}
      title={copy.TITLE}
      description={copy.SUBTITLE}
      className="grow"
    >
      <QelEmpty.Actions>
        <QelButton size="md" onPress={onPress}>
          {copy.BUTTON_TITLE}
        </QelButton>
      </QelEmpty.Actions>
    </QelEmpty>
  );
}

/** The savings goals that the household chose to see here, and what this month has brought for all. */
export function SavingsGoalDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const { showModal } = useNavigation();
  const open = useOpenFromWidget(WIDGET);
  const { isOn, status } = useSavingsGoalsFeatureStatus();
  const widget = useSavingsGoalDashboardWidget(shouldUseMockData);
  const { goals, enabledGoalIds } = widget;
  // While the feature's status is unknown the card counts as loading, unless the query has already
  // failed: then the error can show at once instead of a skeleton.
  const isLoading = widget.isLoading || (status === 'loading' && !widget.error);
  // The other cards don't wait for the goals.
  useDashboardWidgetLifecycle(WIDGET, false);
  // Has to stay below the hooks, which React needs to run in the same order on each render. While
  // the status is loading the card keeps its place rather than popping in later.
  if (!isOn && status !== 'loading') return null;

  // Filtering the goals, rather than looking up the ids, keeps them in order of priority: a filter
  // of G,A shows A first. The cut matters for a stored choice of more than five, because only the
  // default is limited when it is read.
  const shown = goals.filter(({ id }) => enabledGoalIds.includes(id)).slice(0, MAX_DISPLAY_COUNT);
  const openGoals = () => open(GoalsScreenRoute, { backButton: true });
  const openSettings = () => showModal(SavingsGoalWidgetSettingsScreenRoute);

  // The order of the checks matters. Without goals nothing is shown either, so testing the shown
  // ones first would send the member to settings that have nothing to choose from.
  function drawGoals() {
    if (goals.length === 0) return <NoGoals copy={EMPTY} onPress={openGoals} />;
    if (shown.length === 0) return <NoGoals copy={NO_GOALS_ENABLED} onPress={openSettings} />;
    return shown.map((goal, index) => (
      <SavingsGoalDashboardRow
        key={goal.id}
        goal={goal}
        hasDivider={index < shown.length - 1}
        onPress={() => open(GoalDetailsScreenRoute, { goalId: goal.id })}
      />
    ));
  }

  // The trend covers all active goals, not just the rows shown: with 500 in total and 50 from this
  // month it runs from 450 to 500. Trend and settings button are left out when there are no goals.
  // The skeleton has as many rows as the card can show, each of a real row's height, so a full
  // card doesn't jump when it arrives.
  return (
    <DashboardCard
      testID="dashboard-savings-goals"
      title={GOALS.DASHBOARD_CARD.TITLE}
      subtitle={
        goals.length > 0 && (
          <TimeframeTrendIndicator
            startAmount={widget.startTotal}
            endAmount={widget.currentTotal}
            timeframeDisplay="This month"
            uppercaseTimeframe={false}
            timeframeStyle={Font.small}
            timeframeTitleStyle={Font.small}
            style={{ flexWrap: 'wrap', flexShrink: 1 }}
          />
        )
      }
      headerAccessory={
        <>
          <DashboardInsightsButton
            content={getGoalsDashboardWidgetInsightsContent()}
            source={AppScreenSource.DashboardWidgetGoals}
          />
          {goals.length > 0 && (
            <Touchable useMinimumArea aria-label="Choose goals" onPress={openSettings}>
              <Icon name="settings" size={20} color="content.secondary" />
            </Touchable>
          )}
        </>
      }
      pressLabel="See all goals"
      onPress={openGoals}
      getData={() => widget.refetch()}
      isLoading={isLoading}
      loadingView={<RowsSkeleton count={MAX_DISPLAY_COUNT} rowHeight={GOAL_ROW_HEIGHT} />}
      widgetError={widget.error && { message: ERROR_MESSAGES.SAVINGS_GOALS }}
      showEmptyState={shouldUseMockData}
    >
      {drawGoals()}
    </DashboardCard>
  );
}
