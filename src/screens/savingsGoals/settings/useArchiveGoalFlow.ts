/*
 * Archives and restores one goal and opens the screen that asks before archiving. Each write
 * catches its own failure, shows an alert and resolves to false, so a caller must look at the
 * result before it moves on, as nothing is thrown.
 */
import { DateTime } from 'luxon';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { ARCHIVE_SAVINGS_GOAL_MUTATION, UNARCHIVE_SAVINGS_GOAL_MUTATION } from '../shared/documents';
import { GoalStatus } from '@common/generated/graphql';
import { ArchiveGoalConfirmationScreenRoute } from '../routes';

const TRY_AGAIN = 'Please try again later.';

/** Sets a goal aside, and takes it up again. Both tell of a failure themselves, and resolve to whether it was done. */
export function useArchiveGoalFlow(goalId: string) {
  const { showModal } = useNavigation();
  const archive = useWrite(ARCHIVE_SAVINGS_GOAL_MUTATION);
  const unarchive = useWrite(UNARCHIVE_SAVINGS_GOAL_MUTATION);

  const [isArchiving, archiveSavingsGoal] = useLoading(async () => {
    // The type name and id let Apollo's cache find the goal, so that it shows as archived before
    // the server answers. The time comes from the device's clock.
    const savingsGoal = {
      __typename: 'SavingsGoal' as const,
      id: goalId,
      archivedAt: DateTime.now().toISO(),
      status: GoalStatus.ARCHIVED,
    };
    try {
      await archive(
        { input: { id: goalId } },
        { optimisticResponse: { archiveSavingsGoal: { __typename: 'ArchiveSavingsGoal', savingsGoal, errors: null } } },
      );
      return true;
    } catch (failure) {
      alertFailedWrite(failure, { title: 'Failed to archive goal.', text: TRY_AGAIN });
      return false;
    }
  });

  const [isUnarchiving, unarchiveSavingsGoal] = useLoading(async () => {
    try {
      // No optimistic response is given here, so the goal doesn't show as restored ahead of the
      // server's answer.
      await unarchive({ input: { id: goalId } });
      return true;
    } catch (failure) {
      alertFailedWrite(failure, { title: 'Failed to restore goal.', text: TRY_AGAIN });
      return false;
    }
  });

  // This only opens the modal and passes the id on; archiving itself takes a call to
  // `archiveSavingsGoal`.
  const openArchiveConfirmationScreen = useStableCallback(() =>
    showModal(ArchiveGoalConfirmationScreenRoute, { goalId }),
  );
  return { isArchiving, isUnarchiving, archiveSavingsGoal, unarchiveSavingsGoal, openArchiveConfirmationScreen };
}
