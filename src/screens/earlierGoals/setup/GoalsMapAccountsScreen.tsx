/*
 * Shows the active goals by priority, each with a summary of its accounts, as one step of the
 * set-up. Pressing a goal opens the choice of its accounts, and Next goes on to the monthly
 * budgets without asking that any account was assigned. The allocations are changed on that other
 * screen, so this one reloads to show them.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelPressable } from '@/components/qel/QelPressable';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GOALS } from '@common/copy/earlierGoals';
import { filterOutArchivedAndSortByPriority } from '@common/lib/earlierGoals/earlierGoals';
import { GoalAccountsMapRow } from '../components/GoalAccountsMapRow';
import { SetupPage } from '../components/SetupPage';
import { GET_GOALS_WITH_ACCOUNTS } from '../documents';
import { GoalSelectAccountsScreenRoute, GoalsMonthlyBudgetsScreenRoute } from '../routes';

/** The active goals, each of which leads to the choice of its accounts. */
export function GoalsMapAccountsScreen({ showNextButton = true }: { showNextButton?: boolean }) {
  // Closing dismisses the whole modal here, while the budget and target screens go back by one.
  // Without showNextButton no next handler is passed.
  const { dismissModal, push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_GOALS_WITH_ACCOUNTS);
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Covers goals or accounts that change while this screen stays underneath another.
  useReloadOn(['goals', 'accounts'], refetch);
  // Stays undefined until the goals arrive, which keeps loading apart from having no active goals.
  const goals = data && filterOutArchivedAndSortByPriority(data.goalsV2);

  return (
    <SetupPage
      title={GOALS.MAP_ACCOUNTS.TITLE}
      subtitle={GOALS.MAP_ACCOUNTS.SUBTITLE}
      screenError={screenError}
      onClose={() => dismissModal()}
      onNext={showNextButton ? () => push(GoalsMonthlyBudgetsScreenRoute) : undefined}
    >
      {!goals && <LoadingArea />}
      {goals?.length === 0 && <Empty icon="target" title="No active goals" />}
      {goals?.map((goal) => (
        <QelPressable
          key={goal.id}
          onPress={() => push(GoalSelectAccountsScreenRoute, { goalId: goal.id })}
          className="rounded-lg bg-background-primary p-default shadow-sm active:bg-background-primary-hover"
        >
          <GoalAccountsMapRow showChevron goal={goal} />
        </QelPressable>
      ))}
    </SetupPage>
  );
}
