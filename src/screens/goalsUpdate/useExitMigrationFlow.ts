import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { showAlert } from '@/platform/alert';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { Common_DeleteSavingsGoalDocument } from '@common/generated/graphql';
import { useLeaveUpdate } from './useLeaveUpdate';

const { TITLE, DESCRIPTION, CANCEL, CONFIRM } = SAVINGS_GOALS.MIGRATE.CANCEL;

/** Leaves the update. The goals that it made go, and the household keeps its earlier ones. */
export function useExitMigrationFlow() {
  const { hasMigrated, newlyCreatedGoalIds } = useLegacyGoalsState();
  const { cache } = useApolloClient();
  const leaveUpdate = useLeaveUpdate();
  const toast = useToast(QelToast);
  const deleteGoal = useWrite(Common_DeleteSavingsGoalDocument);
  const [isExiting, setIsExiting] = useState(false);
  const [deletedIds, setDeletedIds] = useState<string[]>([]);

  async function exit() {
    setIsExiting(true);
    // After a failure some are gone, and can't be deleted again.
    const ids = newlyCreatedGoalIds.filter((id) => !deletedIds.includes(id));
    const outcomes = await Promise.allSettled(ids.map((id) => deleteGoal({ input: { id } })));
    setIsExiting(false);
    setDeletedIds([...deletedIds, ...ids.filter((_, index) => outcomes[index]?.status === 'fulfilled')]);
    const failure = outcomes.find(({ status }) => status === 'rejected');
    if (failure?.status !== 'rejected') {
      // The steps ask it whether there is anything to look over.
      cache.evict({ fieldName: 'savingsGoalMigrationStatus', broadcast: false });
      return leaveUpdate();
    }
    alertFailedWrite(failure.reason, {
      toast,
      title: 'Something went wrong cancelling the migration. Please try again.',
    });
  }

  function handlePressExit() {
    if (isExiting) return;
    if (hasMigrated || newlyCreatedGoalIds.length === 0) return leaveUpdate();
    showAlert(TITLE, DESCRIPTION, [
      { text: CANCEL, style: 'cancel' },
      { text: CONFIRM, style: 'destructive', onPress: () => void exit() },
    ]);
  }

  return { handlePressExit, isExiting };
}
