/*
 * Shows the savings tab: the accounts card, the active goals or an invitation to add one, and the
 * archived goals behind a toggle. useSaveUpGoals supplies the data and the refetch, which serves
 * both the retry after an error and pull-to-refresh. An error screen takes precedence over the
 * skeleton, and the skeleton over the content. Layout events from the active tiles go to
 * useNewGoalInView, which also owns the ref of the scroll view.
 */
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { RefreshControl, View } from 'react-native';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { AddSavingsGoalSelectScreenRoute } from '../routes';
import { GoalsInAppFeedbackOverlayPlaceholder } from './GoalsInAppFeedbackOverlay';
import { GoalTiles, GoalTilesSkeleton } from './GoalTiles';
import { GoalsLegalDisclaimer } from './GoalsLegalDisclaimer';
import { ActiveGoalsSectionHeader, ArchivedGoalsSectionHeader } from './GoalSectionHeaders';
import { SavingsGoalAllocationCardSkeleton, SavingsGoalsAllocationCard } from './SavingsGoalsAllocationCard';
import { SavingsGoalsEmptyState } from './SavingsGoalsEmptyState';
import { useNewGoalInView } from './useNewGoalInView';
import { useSaveUpGoals } from './useSaveUpGoals';

/**
 * Used by the skeleton and the scroll content alike, so nothing shifts sideways or down when
 * loading ends.
 */
const COLUMN = 'gap-sm px-gutter pt-2xs pb-lg';

/** The goals that the household saves up for. */
export function Savings({ shouldUseMockData }: { shouldUseMockData: boolean }) {
  const { showModal } = useNavigation();
  // allocations can be missing even when loading is over, which is why it is checked again before
  // the card is drawn.
  const { activeGoals, archivedGoals, allocations, isLoading, error, refetch } = useSaveUpGoals(shouldUseMockData);
  // Closed on each mount; the archived tiles are mounted only while this is true.
  const [isShowingArchivedGoals, setIsShowingArchivedGoals] = useState(false);
  // Tracks the pull gesture's own request, apart from isLoading. A rejected refresh is swallowed
  // at the call, since the gesture has nobody to hand the rejection to; what the user sees of a
  // failure comes from error.
  const [isRefreshing, refresh] = useLoading(refetch);
  // The three belong together: the ref must sit on the scroll view and both handlers on the active
  // list. The archived list gets none of them, so its tiles report no positions.
  const { scrollView, onLayoutList, onLayoutGoal } = useNewGoalInView();
  const { screenError } = useScreenRetry({ error, retryFn: refetch, description: ERROR_MESSAGES.SAVINGS_GOALS });

  // Also what an archived goal has spent is still owed.
  const isSpendingWaiting = !!allocations?.some(({ account }) => (account.balanceNeedingReconciliation ?? 0) > 0);

  // Tested before isLoading, so an error isn't hidden behind the skeleton. Both returns have to
  // stay below the hooks.
  if (screenError) return <ErrorScreen screenError={screenError} />;
  if (isLoading) {
    return (
      <View className="flex-1 overflow-hidden">
        <View className={COLUMN} style={PAGE_COLUMN}>
          <SavingsGoalAllocationCardSkeleton />
          <GoalTilesSkeleton />
        </View>
      </View>
    );
  }
  // The card needs allocations plus a reason: an active goal, or spending that waits. With
  // archived goals only, an account with 200 to reconcile brings it up, while one with 0 or null
  // doesn't. The empty state depends on active goals alone, so it can appear together with the
  // card and the archived section.
  return (
    <ScrollView
      ref={scrollView}
      contentContainerClassName={COLUMN}
      contentContainerStyle={PAGE_COLUMN}
      refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh().catch(noop)} />}
    >
      {allocations && (activeGoals.length > 0 || isSpendingWaiting) && (
        <SavingsGoalsAllocationCard allocations={allocations} />
      )}
      {activeGoals.length > 0 ? (
        <>
          <ActiveGoalsSectionHeader goals={activeGoals} />
          <GoalTiles goals={activeGoals} onLayoutList={onLayoutList} onLayoutGoal={onLayoutGoal} />
        </>
      ) : (
        <SavingsGoalsEmptyState onAddGoal={() => showModal(AddSavingsGoalSelectScreenRoute)} />
      )}
      {archivedGoals.length > 0 && (
        <View>
          <ArchivedGoalsSectionHeader
            count={archivedGoals.length}
            isExpanded={isShowingArchivedGoals}
            onPress={() => setIsShowingArchivedGoals(!isShowingArchivedGoals)}
          />
          {isShowingArchivedGoals && <GoalTiles goals={archivedGoals} />}
        </View>
      )}
      <GoalsLegalDisclaimer />
      <GoalsInAppFeedbackOverlayPlaceholder />
    </ScrollView>
  );
}
