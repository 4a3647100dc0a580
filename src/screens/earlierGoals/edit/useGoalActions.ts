/*
 * Builds the menu of actions for a whole goal from its present state. Each entry either opens a
 * screen or sends a write that needs only the goal's id, and archiving and deleting ask for
 * confirmation first. Writes that change a date also supply the expected result, so the goal can
 * change before the server answers. Failed writes end in the same alert.
 */
import { compact } from 'es-toolkit';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { GOALS } from '@common/copy/earlierGoals';
import type { Maybe } from '@common/lib/guards';
import { isGoalSetupIncomplete } from '@common/lib/earlierGoals/earlierGoals';
import { ARCHIVE_GOAL, DELETE_GOAL, MARK_GOAL_COMPLETE, MARK_GOAL_INCOMPLETE, UNARCHIVE_GOAL } from '../documents';
import { CustomizeGoalScreenRoute } from '../routes';

type Goal = Parameters<typeof isGoalSetupIncomplete>[0] & { id: string; completedAt?: Maybe<string> };

/**
 * Used only in the expected results; the time itself is never sent in the variables.
 */
const now = () => new Date().toISOString();

/** What can be done to one goal as a whole. While it lacks its accounts, it can only be customized and deleted. */
export function useGoalActions(goal: Maybe<Goal>): ContextMenuAction[] {
  const { push, goBack } = useNavigation();
  const archive = useWrite(ARCHIVE_GOAL);
  const unarchive = useWrite(UNARCHIVE_GOAL);
  const markComplete = useWrite(MARK_GOAL_COMPLETE);
  const markIncomplete = useWrite(MARK_GOAL_INCOMPLETE);
  const remove = useWrite(DELETE_GOAL);
  // Must stay below the hooks, since React needs the same hooks in the same order on each render,
  // also while the goal is still missing.
  if (!goal) return [];

  const { id, archivedAt, completedAt } = goal;
  const variables = { input: { id } };
  // This is about the set-up being finished, not about the goal being reached, which completedAt
  // tells.
  const isFinished = !isGoalSetupIncomplete(goal);
  // The type name and id identify the goal that an expected result belongs to.
  const record = { __typename: 'GoalV2' as const, id };

  const askToArchive = () =>
    showAlert(GOALS.ARCHIVE_CONFIRMATION.TITLE, GOALS.ARCHIVE_CONFIRMATION.DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Archive',
        style: 'destructive',
        onPress: () =>
          void archive(variables, {
            optimisticResponse: {
              archiveGoal: { __typename: 'ArchiveGoal', errors: null, goal: { ...record, archivedAt: now() } },
            },
          }).catch(alertFailedWrite),
      },
    ]);

  // Deleting has no expected result, and the screen is left only after the write succeeds. On
  // failure the user stays on the goal and sees the alert.
  const askToDelete = () =>
    showAlert(GOALS.DELETE_CONFIRMATION.TITLE, GOALS.DELETE_CONFIRMATION.DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void remove(variables).then(goBack, alertFailedWrite) },
    ]);

  // Conditions that fail leave false in the list, and compact removes it. An active goal that is
  // set up but not completed gets customize, mark as completed, archive and delete. An archived
  // one gets customize, unarchive and delete, whatever the state of its set-up.
  return compact<ContextMenuAction | false>([
    { title: 'Customize goal', icon: 'edit', onPress: () => push(CustomizeGoalScreenRoute, { goalId: id }) },
    isFinished &&
      !archivedAt &&
      !completedAt && {
        title: 'Mark as completed',
        icon: 'check-circle',
        onPress: () =>
          void markComplete(variables, {
            optimisticResponse: {
              markGoalComplete: {
                __typename: 'MarkGoalComplete',
                errors: null,
                goal: { ...record, completedAt: now() },
              },
            },
          }).catch(alertFailedWrite),
      },
    isFinished &&
      !archivedAt &&
      !!completedAt && {
        title: 'Mark as incomplete',
        icon: 'rotate-ccw',
        // Clearing the date is what makes the goal incomplete again, so the expected result sets
        // it to null.
        onPress: () =>
          void markIncomplete(variables, {
            optimisticResponse: {
              markGoalIncomplete: {
                __typename: 'MarkGoalIncomplete',
                errors: null,
                goal: { ...record, completedAt: null },
              },
            },
          }).catch(alertFailedWrite),
      },
    isFinished && !archivedAt && { title: 'Archive goal', icon: 'archive', onPress: askToArchive },
    !!archivedAt && {
      title: 'Unarchive goal',
      icon: 'archive',
      onPress: () =>
        void unarchive(variables, {
          optimisticResponse: {
            unarchiveGoal: { __typename: 'UnarchiveGoal', errors: null, goal: { ...record, archivedAt: null } },
          },
        }).catch(alertFailedWrite),
    },
    { title: 'Delete goal', icon: 'trash', style: 'destructive', onPress: askToDelete },
  ]);
}
