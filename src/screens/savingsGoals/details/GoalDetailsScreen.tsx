import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_SAVINGS_GOAL, GET_SAVINGS_GOAL_EVENTS } from '../shared/documents';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { GoalPage, GoalSkeleton } from './GoalPage';

/** One savings goal: its figures, its way to the target, where its money lies, and every movement of it. */
export function GoalDetailsScreen({ goalId }: { goalId: string }) {
  const variables = { id: goalId };
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, { variables });
  // There may be thousands, which the cache would take longer to file than the server to send again.
  const events = useQuery(GET_SAVINGS_GOAL_EVENTS, { variables, fetchPolicy: 'no-cache' });
  const reload = () => Promise.all([refetch(), events.refetch()]);
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: reload,
    description: ERROR_MESSAGES.GOAL_DETAIL,
  });
  useReloadOn(['goals'], reload);

  const goal = data?.savingsGoal;
  const goalEvents = events.data?.savingsGoal?.goalEvents;

  function renderContent() {
    if (!data) return <GoalSkeleton />;
    if (!goal) return <Empty icon="target" title="This goal no longer exists" />;
    return <GoalPage goal={goal} events={goalEvents} hasFailed={!goalEvents && !!events.error} onReload={reload} />;
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
