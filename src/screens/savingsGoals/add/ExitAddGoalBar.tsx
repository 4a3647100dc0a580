import { alertFailedWrite } from '@/lib/errors/alerts';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { useDeleteSavingsGoal } from '../settings/useDeleteSavingsGoal';

const { TITLE, DESCRIPTION, CANCEL, CONFIRM } = SAVINGS_GOALS.CREATE.CANCEL;

/** The top bar of every step after the first, by which the goal that is being added can be given up. */
export function ExitAddGoalBar({ goalId }: { goalId: string }) {
  const { dismissModal } = useNavigation();
  const [deleteGoalById, { loading }] = useDeleteSavingsGoal();

  const discard = () => deleteGoalById(goalId).then(() => dismissModal(), alertFailedWrite);
  const ask = () =>
    showAlert(TITLE, DESCRIPTION(1), [
      { text: CANCEL(1), style: 'cancel' },
      { text: CONFIRM, style: 'destructive', onPress: () => void discard() },
    ]);

  return <NavBar right={{ text: 'Exit', pending: loading, onPress: ask }} />;
}
