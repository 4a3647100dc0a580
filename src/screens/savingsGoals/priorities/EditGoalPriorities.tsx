/*
 * Shows the active goals as a list that can be dragged into order. The query's goals are filtered
 * and sorted by priority for the list, and a drop sends the ids in their new order to the update
 * hook. That hook answers optimistically, so the order can change before the server replies. Done
 * just closes the modal, as there is nothing left to save.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOAL_PRIORITY_QUERY } from '../shared/documents';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { spacePx } from '@/theme/tokens';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';
import { RankGoalRow } from './RankGoalRow';
import { useUpdateSavingsGoalsPriorities } from './useUpdateSavingsGoalsPriorities';

/**
 * Depends on no props or state, so one element outside the component serves all renders.
 */
const HEADER = (
  <View className="mb-sm rounded-lg bg-background-primary p-default shadow-sm">
    <QelText weight="medium">{SAVINGS_GOALS.PRIORITIZE_MODAL.PROMPT}</QelText>
    <QelText size="sm" color="secondary">
      {SAVINGS_GOALS.PRIORITIZE_MODAL.DESCRIPTION}
    </QelText>
  </View>
);

/** Puts the active goals in order. Each drop is saved at once. */
export function EditGoalPriorities() {
  const { dismissModal } = useNavigation();
  // Added to the gutter below the list, so that the last row can scroll clear of the home
  // indicator.
  const { bottom } = useSafeAreaInsets();
  const { data, error, refetch } = useQuery(SAVINGS_GOAL_PRIORITY_QUERY);
  // An error counts only while there is no data. If a later fetch fails, the list that is already
  // there stays usable.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: refetch,
    description: ERROR_MESSAGES.SAVINGS_GOALS,
  });
  // Takes all the ids, not just the moved one, because priorities come from positions: dropping c
  // first in a, b, c sends c, a, b as 1, 2, 3.
  const updatePriorities = useUpdateSavingsGoalsPriorities();

  return (
    <Screen screenError={screenError}>
      <NavBar left={null} right={{ text: 'Done', color: 'content.link', onPress: () => dismissModal() }} />
      {data ? (
        <DraggableList
          data={filterOutArchivedSavingsGoalsAndSortByPriority(data.savingsGoals)}
          keyExtractor={({ id }) => id}
          contentContainerStyle={[PAGE_COLUMN, { padding: spacePx.gutter, paddingBottom: spacePx.gutter + bottom }]}
          ListHeaderComponent={HEADER}
          onDragEnd={({ data: goals }) => updatePriorities(goals.map(({ id }) => id))}
          renderItem={({ item: goal, isActive, getIndex }) => (
            <RankGoalRow goal={goal} place={getIndex() + 1} isDragging={isActive} />
          )}
        />
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
