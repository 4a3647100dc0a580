/*
 * Shows up to three earlier goals on the dashboard, or an invitation to pick some when there are
 * none. A feature status decides whether the household has earlier goals at all; if not, the query
 * is skipped and nothing is drawn. Otherwise the goals are filtered, sorted and cut to length
 * before they become rows. The card and its rows open their screens through useOpenFromWidget,
 * while the invitation opens a modal.
 */
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GoalDashboardRow } from '@/screens/earlierGoals/components/GoalDashboardRow';
import { GoalDetailScreenV2Route, SelectGoalsScreenRoute } from '@/screens/earlierGoals/routes';
import { GoalsScreenRoute } from '@/screens/savingsGoals/routes';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { AppScreenSource } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { GOALS } from '@common/copy/earlierGoals';
import { Mobile_GoalsDashboardCardV2Document } from '@common/generated/graphql';
import { getGoalsDashboardWidgetInsightsContent } from '@common/lib/dashboard/insightsPrompts';
import { filterOutArchivedAndSortByPriority } from '@common/lib/earlierGoals/earlierGoals';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';

const WIDGET = DashboardWidgetName.GOALS;
/**
 * Limits the rows and also sets the number of placeholders, so the loading view has as many rows
 * as a full card.
 */
const SHOWN = 3;
/**
 * Height of one placeholder row, so it should follow the height of GoalDashboardRow if that
 * changes.
 */
const ROW_HEIGHT = 124;
const { TITLE, SUBTITLE, EMPTY } = GOALS.DASHBOARD_CARD;

/** The first goals of a household that has yet to be updated to savings goals. */
export function GoalsDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const { showModal } = useNavigation();
  const open = useOpenFromWidget(WIDGET);
  // This one flag governs the query, the reload and the drawing below; all three have to agree.
  const { hasEarlierGoals } = useSavingsGoalsFeatureStatus();
  const { data, error, refetch, isLoadingInitialData } = useMockableQuery(
    Mobile_GoalsDashboardCardV2Document,
    shouldUseMockData,
    { skip: !hasEarlierGoals },
  );
  // Repeats the condition of the skip, so a change to goals or accounts doesn't fetch data for a
  // card that isn't drawn.
  useReloadOn(['goals', 'accounts'], () => hasEarlierGoals && refetch());
  // The other cards don't wait for the goals.
  useDashboardWidgetLifecycle(WIDGET, false);
  // Must come after the hooks above, since the flag can change between renders and React needs the
  // same hooks each time.
  if (!hasEarlierGoals) return null;

  // The cut comes last, so archived goals take up no place: of five goals with one archived, the
  // first three of the remaining four are shown. Missing data gives an empty list, which looks the
  // same as having no goals; the loading and error props tell them apart.
  const goals = filterOutArchivedAndSortByPriority(data?.goalsV2 ?? []).slice(0, SHOWN);

  // An error is passed on only when there is no data, so a failed reload doesn't push out goals
  // that are still at hand. With an empty list the subtitle is false, so no count of 0 is
  // announced.
  return (
    <DashboardCard
      testID="dashboard-goals"
      title={TITLE}
      subtitle={goals.length > 0 && SUBTITLE(goals.length)}
      headerAccessory={
        <DashboardInsightsButton
          content={getGoalsDashboardWidgetInsightsContent()}
          source={AppScreenSource.DashboardWidgetGoals}
        />
      }
      pressLabel="See all goals"
      onPress={() => open(GoalsScreenRoute, { backButton: true })}
      getData={() => refetch()}
      isLoading={isLoadingInitialData}
      loadingView={<RowsSkeleton count={SHOWN} rowHeight={ROW_HEIGHT} />}
      widgetError={!data && error ? { message: ERROR_MESSAGES.SAVINGS_GOALS } : undefined}
      showEmptyState={shouldUseMockData}
    >
      {goals.map((goal) => (
        <GoalDashboardRow
          key={goal.id}
          goal={goal}
          onPress={() => open(GoalDetailScreenV2Route, { goalId: goal.id })}
        />
      ))}
      {goals.length === 0 && (
        <QelEmpty
          icon={<Icon name="target" size={24} color="content.secondary" />}
          title={EMPTY.TITLE}
          description={EMPTY.SUBTITLE}
          className="grow"
        >
          <QelEmpty.Actions>
            <QelButton size="md" onPress={() => showModal(SelectGoalsScreenRoute)}>
              {EMPTY.BUTTON_TITLE}
            </QelButton>
          </QelEmpty.Actions>
        </QelEmpty>
      )}
    </DashboardCard>
  );
}
