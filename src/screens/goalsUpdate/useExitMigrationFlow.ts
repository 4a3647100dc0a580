/*
 * Backs out of the update by deleting the goals it made and then closing its screens. The press
 * handler decides from the state at hand whether to ask first; once confirmed, the deletion reads
 * that state anew from the server. If the read or a delete fails, the error is reported and the
 * steps stay open.
 */
import { useApolloClient } from '@apollo/client/react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { getLegacyGoalsState } from '@/screens/savingsGoals/shared/legacyGoals';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import {
  Common_DeleteSavingsGoalDocument,
  Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY,
} from '@common/generated/graphql';
import { useLeaveUpdate } from './useLeaveUpdate';

const { TITLE, DESCRIPTION, CANCEL, CONFIRM } = SAVINGS_GOALS.MIGRATE.CANCEL;

/** Leaves the update. The goals that it made go, and the household keeps its earlier ones. */
export function useExitMigrationFlow() {
  const { hasMigrated, newlyCreatedGoalIds } = useLegacyGoalsState();
  const client = useApolloClient();
  const leaveUpdate = useLeaveUpdate();
  const toast = useToast(QelToast);
  const deleteGoal = useWrite(Common_DeleteSavingsGoalDocument);

  async function deleteNewGoals() {
    // The partner may have completed the update since: then these are the household's goals.
    const { data } = await client.query({ query: LEGACY_GOALS_MIGRATION_QUERY, fetchPolicy: 'network-only' });
    // Taken from the fresh answer and not from the hook's own values, which may predate the
    // partner's change. Returning early here still lets the exit go on.
    const state = getLegacyGoalsState(data);
    if (state.hasMigrated) return;
    // `allSettled` lets every delete finish before a failure is raised. With three goals and the
    // second one refused, the third is still awaited, and then the second's reason is thrown.
    const outcomes = await Promise.allSettled(state.newlyCreatedGoalIds.map((id) => deleteGoal({ input: { id } })));
    // Finds the first failure only. The status is checked again below so that TypeScript allows
    // reading `reason`.
    const failure = outcomes.find(({ status }) => status === 'rejected');
    if (failure?.status === 'rejected') throw failure.reason;
  }

  const [isExiting, exit] = useLoading(async () => {
    try {
      // Has to come first: if it throws, neither the eviction nor the leaving happens, and the
      // user can try again.
      await deleteNewGoals();
      // The steps ask it whether there is anything to look over.
      client.cache.evict({ fieldName: 'savingsGoalMigrationStatus', broadcast: false });
      leaveUpdate();
    } catch (error) {
      alertFailedWrite(error, {
        toast,
        title: 'Something went wrong cancelling the migration. Please try again.',
      });
    }
  });

  function handlePressExit() {
    // A press while the deletes are running would otherwise ask again or leave too early.
    if (isExiting) return;
    // With the update completed or no goals made there is nothing to delete, so it leaves without
    // asking.
    if (hasMigrated || newlyCreatedGoalIds.length === 0) return leaveUpdate();
    showAlert(TITLE, DESCRIPTION, [
      { text: CANCEL, style: 'cancel' },
      { text: CONFIRM, style: 'destructive', onPress: () => void exit() },
    ]);
  }

  return { handlePressExit, isExiting };
}
