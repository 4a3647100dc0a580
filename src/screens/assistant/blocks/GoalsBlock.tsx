/*
 * Shows the goals that a block names, from whichever of two goal systems is in use. `Goals` finds
 * out which one applies and mounts the matching component, which runs its own query. Both hand
 * their result to `GoalCards`, which deals with loading, failure and the choice by id, and leaves
 * the drawing of a goal to the caller.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GoalDashboardRow } from '@/screens/earlierGoals/components/GoalDashboardRow';
import { GoalDetailScreenV2Route } from '@/screens/earlierGoals/routes';
import { SavingsGoalCard } from '@/screens/savingsGoals/components/SavingsGoalCard';
import { GoalDetailsScreenRoute } from '@/screens/savingsGoals/routes';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { cn } from '@/theme/classNames';
import { Mobile_GoalsMessageBlockDocument } from '@common/generated/graphql';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { GoalsBlock, type IdsData } from './blockDefinitions';
import { MessageCard } from './MessageCard';
import { pickByIds, whenIdsAreKnown } from './RecordRows';

/** One column on a phone, two in a wide window. */
const CARD = 'w-auto grow basis-[288px]';

interface CardsProps<Goal> extends IdsData {
  /**
   * Undefined means not loaded yet; an empty list counts as loaded and draws no cards.
   */
  goals: readonly Goal[] | undefined;
  hasFailed: boolean;
  onRetry: () => unknown;
  renderGoal: (goal: Goal) => ReactNode;
}

/** A card for each goal that the block names. */
function GoalCards<Goal extends { id: string }>({ ids, goals, hasFailed, onRetry, renderGoal }: CardsProps<Goal>) {
  // Goals already at hand win over an error, so a failed reload does not take the cards away.
  if (!goals && hasFailed) {
    return (
      <MessageCard>
        <InlineError className="p-default" onRetry={onRetry} />
      </MessageCard>
    );
  }
  // Until the goals arrive, a skeleton stands for each id, so three ids hold the room of three
  // cards.
  return (
    <View className="w-full flex-row flex-wrap gap-xs">
      {goals
        ? pickByIds(ids, goals)?.map((goal) => (
            <MessageCard key={goal.id} className={CARD}>
              {renderGoal(goal)}
            </MessageCard>
          ))
        : ids.map((id) => <QelSkeleton key={id} className={cn(CARD, 'h-32 rounded-xl')} />)}
    </View>
  );
}

function EarlierGoals({ ids }: IdsData) {
  const { push } = useNavigation();
  // This query is given the ids, so it asks only for the goals that are named.
  const { data, error, refetch } = useQuery(Mobile_GoalsMessageBlockDocument, { variables: { ids } });
  useReloadOn(['goals'], refetch);
  return (
    <GoalCards
      ids={ids}
      goals={data?.goalsV2}
      hasFailed={!!error}
      onRetry={refetch}
      renderGoal={(goal) => (
        // The row ends in a line of its own, which the card's border covers.
        <View className="-mb-px">
          <GoalDashboardRow goal={goal} onPress={() => push(GoalDetailScreenV2Route, { goalId: goal.id })} />
        </View>
      )}
    />
  );
}

function SavingsGoals({ ids }: IdsData) {
  const { push } = useNavigation();
  // This query takes no ids and brings the savings goals as a list, from which `GoalCards` picks
  // the named ones.
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOALS);
  useReloadOn(['goals'], refetch);
  // Only the route and the card differ from the earlier goals; retry and reload share one refetch
  // here too.
  return (
    <GoalCards
      ids={ids}
      goals={data?.savingsGoals}
      hasFailed={!!error}
      onRetry={refetch}
      renderGoal={(goal) => (
        <SavingsGoalCard goal={goal} onPress={() => push(GoalDetailsScreenRoute, { goalId: goal.id })} />
      )}
    />
  );
}

function Goals({ ids }: IdsData) {
  const { loading, hasMigrated } = useLegacyGoalsState({ fetchPolicy: 'cache-first' });
  // Nothing is drawn until the system is known, and so neither goals query starts before that.
  // Guessing would send a request to the wrong one.
  if (loading) return null;
  return hasMigrated ? <SavingsGoals ids={ids} /> : <EarlierGoals ids={ids} />;
}

/**
 * `Goals` takes bare ids, so the wrapper stands between it and the props of a block renderer.
 */
export const GoalsBlockRenderer = makeBlockRenderer(GoalsBlock)(whenIdsAreKnown(Goals));
