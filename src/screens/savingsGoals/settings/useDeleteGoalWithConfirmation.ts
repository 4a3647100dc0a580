/*
 * Puts a confirmation before the deletion of a goal, and goes back once the server has accepted
 * it.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { useDeleteSavingsGoal } from './useDeleteSavingsGoal';

const { TITLE, DESCRIPTION } = SAVINGS_GOALS.DELETE_CONFIRMATION;

/** Asks, deletes the goal and leaves its screen. */
export function useDeleteGoalWithConfirmation(goalId: string) {
  const { goBack } = useNavigation();
  const [deleteGoalById, { loading: isDeletingGoal }] = useDeleteSavingsGoal();

  const handleGoalDeletion = useStableCallback(() =>
    showAlert(TITLE, DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Delete',
        style: 'destructive',
        // Both handlers sit in one `then`, so a failed deletion alerts and stays on the screen,
        // and an error from `goBack` isn't reported as a failed write.
        onPress: () => void deleteGoalById(goalId).then(() => goBack(), alertFailedWrite),
      },
    ]),
  );
  return { isDeletingGoal, handleGoalDeletion };
}
