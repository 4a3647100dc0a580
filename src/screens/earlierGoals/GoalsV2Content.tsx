/*
 * Shows the household's earlier goals, or the migration page when the household must be updated
 * first. The outer component owns the query and picks between loading, empty and list, and hands
 * the answer down to the list together with refetch. The list sorts the goals, splits off the
 * archived ones and chooses a banner. The flag from useShowEmptyState goes to the query hook, the
 * list and the toast, and these must agree on it.
 */
import { partition } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { OverviewPage } from '@/components/pages/Overview';
import { QelButton } from '@/components/qel/QelButton';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { GOALS } from '@common/copy/earlierGoals';
import type { Mobile_GoalsScreenV2Query as GoalsAnswer } from '@common/generated/graphql';
import { sortGoalsByPriority } from '@common/lib/savingsGoals/goalsOfMonth';
import { GoalCard } from './components/GoalCard';
import { GET_EARLIER_GOALS } from './documents';
import {
  GoalDetailScreenV2Route,
  GoalsAllocateBalanceScreenRoute,
  GoalsMapAccountsScreenRoute,
  RankGoalsScreenRoute,
  SelectGoalsScreenRoute,
} from './routes';
import { GoalsAllocateBanner } from './list/GoalsAllocateBanner';
import { GoalsAnnouncementBanner } from './list/GoalsAnnouncementBanner';
import { RequiredMigrationContent } from './list/RequiredMigrationContent';

/**
 * Tells the accounts and ranking screens, opened on their own from the menu, to leave out their
 * next button. It is a constant because both actions share it.
 */
const ALONE = { showNextButton: false };

function Menu() {
  const { showModal } = useNavigation();
  // Memoized because the nav bar takes a component, not an element. A new component on each render
  // would be a different type to React, which would mount the button afresh and drop its state.
  const button = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        accessibilityLabel: 'Goal options',
        actions: [
          { title: 'Add a goal', icon: 'plus', onPress: () => showModal(SelectGoalsScreenRoute) },
          { title: 'Edit accounts', icon: 'layers', onPress: () => showModal(GoalsMapAccountsScreenRoute, ALONE) },
          { title: 'Edit goal priorities', icon: 'list', onPress: () => showModal(RankGoalsScreenRoute, ALONE) },
        ],
      }),
    [showModal],
  );
  return <NavBar title="Goals" right={{ component: button }} />;
}

interface ListProps {
  answer: GoalsAnswer;
  /**
   * Does not say that the answer has no goals, since those never get here. It is the flag given to
   * the mockable query; with it the cards are disabled and the banner is left out.
   */
  isEmpty: boolean;
  onRefresh: () => Promise<unknown>;
}

function Goals({ answer, isEmpty, onRefresh }: ListProps) {
  const { push, showModal } = useNavigation();
  const { isOnNotMigrated } = useSavingsGoalsFeatureStatus();
  const [showsArchived, setShowsArchived] = useState(false);
  // Sorting comes before the split, and partition keeps the order, so both groups stay ranked.
  // Goals A, B and C with B archived give active A, C and archived B; the button then reads "Show
  // archived goals (1)", and showing them puts B after C.
  const [archived, active] = partition(sortGoalsByPriority(answer.goalsV2), ({ archivedAt }) => !!archivedAt);
  const accounts = answer.accountsWithUnallocatedBalancesForGoals ?? [];

  // The order of the checks is the priority: no banner with the empty state flag, then the
  // announcement for households not migrated, and the allocation banner only if some account has
  // an unallocated balance.
  function renderHeader() {
    if (isEmpty) return null;
    if (isOnNotMigrated) return <GoalsAnnouncementBanner />;
    if (accounts.length === 0) return null;
    return <GoalsAllocateBanner accounts={accounts} onPress={() => showModal(GoalsAllocateBalanceScreenRoute)} />;
  }

  return (
    <OverviewPage onRefresh={onRefresh}>
      {renderHeader()}
      {[...active, ...(showsArchived ? archived : [])].map((goal) => (
        <GoalCard
          key={goal.id}
          goal={goal}
          disabled={isEmpty}
          onPress={() => push(GoalDetailScreenV2Route, { goalId: goal.id })}
        />
      ))}
      {archived.length > 0 && (
        <View className="items-center">
          <QelButton size="sm" onPress={() => setShowsArchived(!showsArchived)}>
            {`${showsArchived ? 'Hide' : 'Show'} archived goals (${archived.length})`}
          </QelButton>
        </View>
      )}
    </OverviewPage>
  );
}

/** The goals of a household that has yet to be updated to savings goals. */
export function GoalsV2Content() {
  const { showModal } = useNavigation();
  // Drives three things that belong together: the query is skipped, reloads are held back and the
  // migration page replaces the list. All hooks run before the early return below, as React needs
  // the same hooks on each render.
  const { requiresMigration } = useSavingsGoalsFeatureStatus();
  const [isEmpty] = useShowEmptyState();
  const { data, error, refetch } = useMockableQuery(GET_EARLIER_GOALS, isEmpty, {
    skip: requiresMigration,
  });
  // An error counts only while there is no data, so a failed refresh leaves the goals already
  // loaded on the screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Goals and accounts both matter here, because the answer also carries the accounts with
  // unallocated balances. The guard is needed because skipping the query doesn't by itself stop an
  // explicit refetch.
  useReloadOn(['goals', 'accounts'], () => !requiresMigration && refetch());

  if (requiresMigration) {
    return (
      <Screen>
        <NavBar title="Goals" />
        <RequiredMigrationContent />
      </Screen>
    );
  }

  // Missing data is checked first, so the later branches can read the goals. The empty page is for
  // an answer without any goals; if all of them are archived, the list is still shown, with just
  // the button to reveal them.
  function renderContent() {
    if (!data) return <LoadingArea />;
    if (data.goalsV2.length === 0) {
      return (
        <Empty
          icon="target"
          title={GOALS.EMPTY.TITLE}
          subtitle={GOALS.EMPTY.SUBTITLE}
          buttonTitle={GOALS.EMPTY.BUTTON}
          onPressButton={() => showModal(SelectGoalsScreenRoute)}
        />
      );
    }
    return <Goals answer={data} isEmpty={isEmpty} onRefresh={refetch} />;
  }

  return (
    <Screen screenError={screenError}>
      <Menu />
      {renderContent()}
      {isEmpty && <OnboardingToast title={GOALS.EMPTY.OVERLAY_TITLE} />}
    </Screen>
  );
}
