/*
 * Loads the goal under construction and hands it, with a way to reload it, to the render function
 * of the step that wraps itself in here. Until the goal arrives the skeleton stands in, and a goal
 * that turns out to be missing gives an empty state in place of the step. The same bar with Exit
 * tops these states, and what Exit does depends on whether there is still a goal to delete.
 */
import type { ReactNode } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { showAlert } from '@/platform/alert';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { SavingsGoalPreviewCardSkeleton } from '../components/SavingsGoalPreviewCard';
import { useDeleteSavingsGoal } from '../settings/useDeleteSavingsGoal';
import { GET_SAVINGS_GOAL } from '../shared/documents';

const { TITLE, DESCRIPTION, CANCEL, CONFIRM } = SAVINGS_GOALS.CREATE.CANCEL;

/** Of a step that begins with the goal's card. */
export const GOAL_CARD_SKELETON = (
  <PageBody>
    <SavingsGoalPreviewCardSkeleton />
  </PageBody>
);

interface AddGoalStepProps {
  goalId: string;
  /** In place of the step while the goal loads. */
  skeleton?: ReactNode;
  children: (goal: GoalSummaryFieldsFragment, refetch: () => Promise<unknown>) => ReactNode;
}

/**
 * A step of adding a goal after the first, with the goal as the steps so far have left it. It can be given up here, and a
 * partner may have deleted it.
 */
export function AddGoalStep({ goalId, skeleton = <LoadingArea />, children }: AddGoalStepProps) {
  const { dismissModal } = useNavigation();
  const [deleteGoalById, { loading }] = useDeleteSavingsGoal();
  // The refetch serves three callers: the reload on 'goals', the retry after an error, and the
  // step itself through its render function.
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId } });
  useReloadOn(['goals'], refetch);
  // A failed reload counts as an error here only while there is no data, so a goal that is already
  // on show stays on show.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: refetch,
    description: ERROR_MESSAGES.GOAL_DETAIL,
  });
  const goal = data?.savingsGoal;
  // Data without a goal means that the answer came and held none. No data means that it is still
  // loading or has failed, which must not look like a deleted goal.
  const isGone = !!data && !goal;

  // The failure handler is the second argument of then, so the modal closes only after a delete
  // that succeeded. After a failed one the step stays open and Exit can be pressed again.
  const discard = () => deleteGoalById(goalId).then(() => dismissModal(), alertFailedWrite);
  const ask = () =>
    showAlert(TITLE, DESCRIPTION(1), [
      { text: CANCEL(1), style: 'cancel' },
      { text: CONFIRM, style: 'destructive', onPress: () => void discard() },
    ]);

  function renderContent() {
    // Comes before the skeleton, which would otherwise stay up for good, since a deleted goal
    // leaves nothing more to wait for.
    if (isGone) return <Empty icon="target" title="This goal no longer exists" />;
    return goal ? children(goal, refetch) : skeleton;
  }

  return (
    <Screen screenError={screenError}>
      <NavBar right={{ text: 'Exit', pending: loading, onPress: isGone ? () => dismissModal() : ask }} />
      {renderContent()}
    </Screen>
  );
}
