import { useLayoutEffect, useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { toColorPair } from '@/navigation/barStyles';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { layer } from '@/navigation/layer/commands';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { TRY_LATER } from '@common/copy/general';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import {
  ArchiveGoalConfirmationScreenRoute,
  EditGoalAccountsScreenRoute,
  EditGoalPrioritiesScreenRoute,
  GoalSettingsScreenRoute,
} from '../routes';
import { useDeleteGoalWithConfirmation } from '../settings/useDeleteGoalWithConfirmation';
import { UNARCHIVE_SAVINGS_GOAL_MUTATION } from '../shared/documents';
import { useAllocateToGoal } from './useAllocateToGoal';

const { GOAL_DETAILS_CONTROLS, EDIT_PRIORITIES_BUTTON, DELETE_CONFIRMATION, ALLOCATE_FUNDS } = SAVINGS_GOALS;

interface Props {
  goal: GoalSummaryFieldsFragment;
  /** The bar still lies on the goal's picture. */
  isOnPicture: boolean;
}

/** What can be done with a goal, in the top bar. */
export function GoalNavBar({ goal, isOnPicture }: Props) {
  const { showModal, componentId } = useNavigation();
  const allocate = useAllocateToGoal(goal);
  const unarchive = useWrite(UNARCHIVE_SAVINGS_GOAL_MUTATION);
  const askToDelete = useDeleteGoalWithConfirmation(goal.id);
  const isArchived = !!goal.archivedAt;
  const color = isOnPicture ? 'content.white' : 'content.primary';

  const changeArchived = useStableCallback(() => {
    if (!isArchived) return showModal(ArchiveGoalConfirmationScreenRoute, { goalId: goal.id });
    unarchive({ input: { id: goal.id } }).catch((error: unknown) =>
      alertFailedWrite(error, { ...TRY_LATER, title: 'Failed to restore goal.' }),
    );
  });

  const menu = useMemo(() => {
    const actions: ContextMenuAction[] = [
      {
        title: GOAL_DETAILS_CONTROLS.EDIT,
        icon: 'settings',
        onPress: () => showModal(GoalSettingsScreenRoute, { goalId: goal.id }),
      },
      {
        title: GOAL_DETAILS_CONTROLS.EDIT_ACCOUNTS,
        icon: 'layers',
        onPress: () => showModal(EditGoalAccountsScreenRoute),
      },
      { title: EDIT_PRIORITIES_BUTTON, icon: 'list', onPress: () => showModal(EditGoalPrioritiesScreenRoute) },
      {
        title: isArchived ? GOAL_DETAILS_CONTROLS.UNARCHIVE : GOAL_DETAILS_CONTROLS.ARCHIVE,
        icon: 'archive',
        onPress: changeArchived,
      },
      { title: DELETE_CONFIRMATION.TITLE, icon: 'trash', style: 'destructive', onPress: askToDelete },
    ];
    return makeLayoutComponent(ContextMenuNavButton, { actions, color });
  }, [goal.id, isArchived, color, showModal, changeArchived, askToDelete]);

  useLayoutEffect(() => {
    layer.mergeOptions(componentId, { topBar: { backButton: { color: toColorPair(color) } } });
  }, [componentId, color]);

  return (
    <NavBar
      title={isOnPicture ? '' : goal.name}
      right={[
        !isArchived && { icon: 'arrow-left-right', accessibilityLabel: ALLOCATE_FUNDS, color, onPress: allocate },
        { component: menu },
      ]}
    />
  );
}
