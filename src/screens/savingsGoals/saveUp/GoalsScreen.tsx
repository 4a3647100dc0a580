/*
 * Chooses between the earlier goals content and the tabbed one, then runs the tabs for saving up
 * and paying down debt. GoalsScreen waits for the feature status and mounts GoalsV3Content only
 * when that is 'on'. The content holds the chosen tab and passes one isEmpty flag down, which
 * turns the whole screen into a dimmed preview with mock data. The savings tab brings its own
 * navigation bar, with a menu and an add button that lead to the other goal screens.
 */
import { useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Screen } from '@/components/kit/layout/Screen';
import { analytics } from '@/lib/analytics/analytics';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { DebtPaydown } from '@/screens/debtPaydown/DebtPaydown';
import { GoalsV2Content } from '@/screens/earlierGoals/GoalsV2Content';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import {
  AddSavingsGoalSelectScreenRoute,
  EditGoalAccountsScreenRoute,
  EditGoalPrioritiesScreenRoute,
  GoalAllocationScreenRoute,
  ReconciliationHistoryScreenRoute,
} from '../routes';
import { GoalsInAppFeedbackOverlay, GoalsInAppFeedbackOverlayPlaceholder } from './GoalsInAppFeedbackOverlay';
import { GoalsLegalDisclaimer } from './GoalsLegalDisclaimer';
import { getValidTab, GOALS_TABS } from './goalsTabs';
import { Savings } from './Savings';

/**
 * Builds the bar's options menu. Three of its entries open as modals, while the history is pushed
 * onto the stack.
 */
function useMenuButton() {
  const { push, showModal } = useNavigation();
  // Keeps the same menu object between renders for as long as push and showModal keep their
  // identity. Built afresh each time, it would hand the bar a new component entry on every render.
  return useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        accessibilityLabel: 'Goal options',
        actions: [
          {
            title: SAVINGS_GOALS.ALLOCATE_FUNDS,
            icon: 'arrow-left-right',
            // Opens without presets, whereas the button on an over-allocated account passes that
            // account as the destination.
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
            onPress: () => push(ReconciliationHistoryScreenRoute),
          },
        ],
      }),
    [push, showModal],
  );
}

/**
 * Mounted only along with the savings tab, so its title and buttons go away when the user switches
 * to debts.
 */
function SaveUpNavBar({ isEmpty }: { isEmpty: boolean }) {
  const { showModal } = useNavigation();
  const menuButton = useMenuButton();
  const addButton = {
    icon: 'plus',
    accessibilityLabel: 'Add a goal',
    onPress: () => showModal(AddSavingsGoalSelectScreenRoute),
  } as const;
  // With isEmpty the right side is an empty list: the goals shown then are mock data, which the
  // menu and the add button couldn't act on.
  return <NavBar title="Goals" right={isEmpty ? [] : [{ component: menuButton }, addButton]} />;
}

/** What the household saves up for, and the debts that it pays down. */
function GoalsV3Content({ activeTab }: { activeTab?: string }) {
  // While true, both tabs get mock data, the content is dimmed and disabled, and the tab control
  // has no change handler, so the tab chosen at the start stays. The toast also depends on it, but
  // is left out in privacy mode.
  const [isEmpty] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  // The initializer runs on the first render only. getValidTab turns the optional string from the
  // route into a tab, and a later change of activeTab doesn't move a mounted screen to another
  // one.
  const [tab, setTab] = useState(() => getValidTab(activeTab));
  // Depends on the tab, so it reports once on mount and again after each switch, under the names
  // "Save up" and "Pay down".
  useEffect(() => analytics.screen('GoalsScreen', { tab: tab === 'savings' ? 'Save up' : 'Pay down' }), [tab]);

  return (
    <>
      <View className="px-gutter py-xs" style={PAGE_COLUMN}>
        <SegmentedControl background="base" options={GOALS_TABS} value={tab} onChange={isEmpty ? undefined : setTab} />
      </View>
      <Dimmed disabled={isEmpty} className="flex-1">
        {tab === 'savings' ? (
          <>
            <SaveUpNavBar isEmpty={isEmpty} />
            <Savings shouldUseMockData={isEmpty} />
          </>
        ) : (
          <DebtPaydown
            shouldUseMockData={isEmpty}
            footer={
              <>
                <GoalsLegalDisclaimer />
                <GoalsInAppFeedbackOverlayPlaceholder />
              </>
            }
          />
        )}
      </Dimmed>
      <GoalsInAppFeedbackOverlay />
      {isEmpty && !isPrivacyMode && <OnboardingToast title="Save for what matters, and see when you’ll get there" />}
    </>
  );
}

/** The household's goals. */
export function GoalsScreen({ activeTab }: { activeTab?: string; backButton?: boolean }) {
  const { status, error, refetch } = useSavingsGoalsFeatureStatus();
  // Called ahead of the early returns, because hooks must run in the same order on every render.
  const { screenError } = useScreenRetry({ error, retryFn: refetch, description: ERROR_MESSAGES.SAVINGS_GOALS });

  // The only branch that passes screenError on, so a failed status request can be retried from
  // here while the status still counts as loading. Once the status is anything else, the error no
  // longer affects what is drawn.
  if (status === 'loading') {
    return (
      <Screen screenError={screenError}>
        <LoadingArea />
      </Screen>
    );
  }
  // Any settled status other than 'on' falls back to the earlier content, so a new status value
  // would land there too unless it is handled above.
  if (status !== 'on') return <GoalsV2Content />;
  return (
    <Screen>
      <GoalsV3Content activeTab={activeTab} />
    </Screen>
  );
}
