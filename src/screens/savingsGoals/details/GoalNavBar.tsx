/*
 * Fills the native top bar of a goal's page: the title, a button to allocate money, a menu of
 * actions and the colour of the back button. One flag from the page, whether the bar still lies on
 * the picture, decides the title and the shared colour. The title, the button and the menu go
 * through NavBar, while the back button is coloured separately through the options of the screen's
 * layer. The menu's actions open modals or hand over to the archive and delete flows.
 */
import { useLayoutEffect, useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { toColorPair } from '@/navigation/barStyles';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { layer } from '@/navigation/layer/commands';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { EditGoalAccountsScreenRoute, EditGoalPrioritiesScreenRoute, GoalSettingsScreenRoute } from '../routes';
import { useArchiveGoalFlow } from '../settings/useArchiveGoalFlow';
import { useDeleteGoalWithConfirmation } from '../settings/useDeleteGoalWithConfirmation';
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
  const { unarchiveSavingsGoal, openArchiveConfirmationScreen } = useArchiveGoalFlow(goal.id);
  const { handleGoalDeletion } = useDeleteGoalWithConfirmation(goal.id);
  const isArchived = !!goal.archivedAt;
  // White reads well on the shaded picture. The menu, the allocate button and the back button
  // share this value, so they change together.
  const color = isOnPicture ? 'content.white' : 'content.primary';

  // The memo keeps the same component from render to render until something its actions use has
  // changed. The colour is one of its inputs, so the menu is made anew when the bar leaves the
  // picture.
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
        // Unarchiving runs at once, while archiving first opens a screen that asks.
        onPress: () => void (isArchived ? unarchiveSavingsGoal() : openArchiveConfirmationScreen()),
      },
      { title: DELETE_CONFIRMATION.TITLE, icon: 'trash', style: 'destructive', onPress: handleGoalDeletion },
    ];
    return makeLayoutComponent(ContextMenuNavButton, { actions, color });
  }, [goal.id, isArchived, color, showModal, unarchiveSavingsGoal, openArchiveConfirmationScreen, handleGoalDeletion]);

  // A layout effect runs before the new state is painted, so the back button does not lag behind
  // the others.
  useLayoutEffect(() => {
    layer.mergeOptions(componentId, { topBar: { backButton: { color: toColorPair(color) } } });
  }, [componentId, color]);

  // On the picture the title stays empty, because the name is already written there in large type.
  // An archived goal offers no allocation.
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
