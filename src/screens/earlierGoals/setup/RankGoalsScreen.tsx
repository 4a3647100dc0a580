/*
 * Lets the active goals be dragged into order of priority, as the step before the targets. The
 * list is drawn from the query's answer and keeps no order of its own. A drop therefore writes new
 * priorities to the goals, and sorting by them gives the new order. Pressing a row opens the goal
 * for editing instead.
 */
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { DraggableRow } from '@/components/kit/lists/DraggableRow';
import { Icon } from '@/components/kit/media/Icon';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { QelPressable } from '@/components/qel/QelPressable';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { spacePx } from '@/theme/tokens';
import { GOALS } from '@common/copy/earlierGoals';
import type { RankGoalRowFieldsFragment } from '@common/generated/graphql';
import { filterOutArchivedAndSortByPriority } from '@common/lib/earlierGoals/earlierGoals';
import { GoalInfoRow } from '../components/GoalInfoRow';
import { SetupFrame, type StepProps } from '../components/SetupPage';
import { GET_GOALS_TO_RANK, UPDATE_PRIORITIES } from '../documents';
import { CustomizeGoalScreenRoute, GoalsTargetAmountsScreenRoute } from '../routes';

interface RowProps {
  goal: RankGoalRowFieldsFragment;
  isDragging: boolean;
  onPress: () => void;
}

/**
 * The whole row can be pressed, and the icon only hints at it. Dragging is left to the
 * DraggableRow around it.
 */
const RankGoalRow = ({ goal, isDragging, onPress }: RowProps) => (
  <DraggableRow isDragging={isDragging}>
    <QelPressable onPress={onPress} className="flex-row items-center gap-default py-sm">
      <GoalInfoRow goal={goal} />
      <Icon name="edit" size={20} color="content.secondary" />
    </QelPressable>
  </DraggableRow>
);

/**
 * Depends on fixed copy alone, so one element made outside the component serves every render. It
 * is handed to the list as its header and not placed above it.
 */
const HEADER = (
  <View className="p-gutter pb-xl">
    <OnboardingHeader title={GOALS.RANK_GOALS.TITLE} subtitle={GOALS.RANK_GOALS.SUBTITLE} />
  </View>
);

/** Puts the active goals in order. Each drop is saved at once. */
export function RankGoalsScreen({ showCloseButton = true, showNextButton = true }: StepProps) {
  // Close dismisses the modal, and Next pushes the targets. Either button is left out when its
  // prop is false, because no handler is passed.
  const { dismissModal, push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_GOALS_TO_RANK);
  // Goals that are already loaded stay on the screen if a later request fails.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const updatePriorities = useWrite(UPDATE_PRIORITIES);

  // Takes the ids in the order after the drop, from the first to the last. They are all the active
  // goals, since archived ones never enter the list.
  function rank(ids: string[]) {
    // Priorities start at 1 and leave no gaps, so the ids b, a, c become 1, 2 and 3. Every goal is
    // sent, because moving one row also shifts those between its old and new place.
    const goals = ids.map((id, index) => ({ id, priority: index + 1 }));
    // The expected answer goes along with the write, in the shape of the real one. The type name
    // and id of each goal let the cache find it and set its priority before the server replies.
    // Without this the list could fall back to the old order until then. A failed write is
    // reported by an alert.
    updatePriorities(
      { input: { goals } },
      {
        optimisticResponse: {
          updateGoalPriorities: {
            __typename: 'UpdateGoalPriorities',
            goals: goals.map((goal) => ({ __typename: 'GoalV2', ...goal })),
            errors: null,
          },
        },
      },
    ).catch(alertFailedWrite);
  }

  return (
    <SetupFrame
      screenError={screenError}
      onClose={showCloseButton ? () => dismissModal() : undefined}
      onNext={showNextButton ? () => push(GoalsTargetAmountsScreenRoute) : undefined}
    >
      {data ? (
        <DraggableList
          data={filterOutArchivedAndSortByPriority(data.goalsV2)}
          keyExtractor={({ id }) => id}
          contentContainerStyle={[PAGE_COLUMN, { paddingBottom: spacePx.xl }]}
          ListHeaderComponent={HEADER}
          ListEmptyComponent={<Empty icon="target" title="No active goals" />}
          onDragEnd={({ data: goals }) => rank(goals.map(({ id }) => id))}
          renderItem={({ item: goal, isActive }) => (
            <RankGoalRow
              goal={goal}
              isDragging={isActive}
              onPress={() => push(CustomizeGoalScreenRoute, { goalId: goal.id })}
            />
          )}
        />
      ) : (
        <LoadingArea />
      )}
    </SetupFrame>
  );
}
