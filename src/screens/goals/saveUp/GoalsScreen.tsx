/*
 * Renders the goals tab and chooses between a spinner, a "turned off" notice and the goals
 * themselves from the feature status. When the household has nothing to show, one flag, `isEmpty`,
 * turns the screen into a preview: `Savings` gets mock data, `Dimmed` disables it, the bar loses
 * its buttons and a toast makes the pitch. With real goals, the bar offers an add button and an
 * options menu that `useMenuButton` builds from the goal routes.
 */
import { useMemo } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Screen } from '@/components/kit/layout/Screen';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { OnboardingToast } from '@/screens/accounts/components/OnboardingToast';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/useSavingsGoalsFeatureStatus';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import {
  AddSavingsGoalSelectScreenRoute,
  EditGoalAccountsScreenRoute,
  EditGoalPrioritiesScreenRoute,
  GoalAllocationScreenRoute,
  ReconciliationHistoryScreenRoute,
} from '../routes';
import { GoalsInAppFeedbackOverlay } from './GoalsInAppFeedbackOverlay';
import { Savings } from './Savings';

function useMenuButton() {
  const { push, showModal } = useNavigation();
  // `makeLayoutComponent` is called inside the memo because React compares component types by
  // identity. A fresh component on each render would unmount and remount the menu button, so it is
  // rebuilt only when `push` or `showModal` changes.
  return useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        accessibilityLabel: 'Goal options',
        actions: [
          {
            title: SAVINGS_GOALS.ALLOCATE_FUNDS,
            icon: 'arrow-left-right',
            onPress: () => showModal(GoalAllocationScreenRoute),
          },
          {
            title: SAVINGS_GOALS.GOAL_DETAILS_CONTROLS.EDIT_ACCOUNTS,
            icon: 'layers',
            onPress: () => showModal(EditGoalAccountsScreenRoute),
          },
          {
            title: SAVINGS_GOALS.EDIT_PRIORITIES_BUTTON,
            icon: 'list',
            onPress: () => showModal(EditGoalPrioritiesScreenRoute),
          },
          {
            title: 'Reconciliation history',
            icon: 'clock',
            // The history is pushed onto the stack, while the three editing actions above open as
            // modals.
            onPress: () => push(ReconciliationHistoryScreenRoute),
          },
        ],
      }),
    [push, showModal],
  );
}

/** The household's goals. */
export function GoalsScreen() {
  const { showModal } = useNavigation();
  const { status } = useSavingsGoalsFeatureStatus();
  const [isEmpty] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const menuButton = useMenuButton();

  // These returns have to stay below the hooks, since React needs the same hooks in the same order
  // on every render. Loading is tested first; otherwise the "turned off" notice would show until
  // the status is known.
  if (status === 'loading') return <LoadingArea />;
  if (status !== 'on') return <Empty icon="target" title="Goals are turned off" />;
  return (
    <Screen>
      <NavBar
        title="Goals"
        right={
          isEmpty
            ? []
            : [
                { component: menuButton },
                {
                  icon: 'plus',
                  accessibilityLabel: 'Add a goal',
                  onPress: () => showModal(AddSavingsGoalSelectScreenRoute),
                },
              ]
        }
      />
      <Dimmed disabled={isEmpty} className="flex-1">
        <Savings shouldUseMockData={isEmpty} />
      </Dimmed>
      <GoalsInAppFeedbackOverlay />
      {isEmpty && !isPrivacyMode && <OnboardingToast title="Save for what matters, and see when you’ll get there" />}
    </Screen>
  );
}
