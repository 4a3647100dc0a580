import { View, type LayoutChangeEvent } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalCard, type TileGoal } from '../components/SavingsGoalCard';
import { GoalDetailsScreenRoute } from '../routes';

const TILE = { flexBasis: 320, flexGrow: 1, maxWidth: '100%' } as const;

interface Props {
  goals: readonly TileGoal[];
  onLayoutList?: (event: LayoutChangeEvent) => void;
  onLayoutGoal?: (goalId: string, event: LayoutChangeEvent) => void;
}

/** One column on a phone, two where there is room. */
export function GoalTiles({ goals, onLayoutList, onLayoutGoal }: Props) {
  const { push } = useNavigation();
  return (
    <View onLayout={onLayoutList} className="flex-row flex-wrap gap-sm">
      {goals.map((goal) => (
        <SavingsGoalCard
          key={goal.id}
          goal={goal}
          style={TILE}
          onLayout={onLayoutGoal && ((event) => onLayoutGoal(goal.id, event))}
          onPress={() => push(GoalDetailsScreenRoute, { goalId: goal.id })}
        />
      ))}
      {/* Keeps a last tile without a neighbour as wide as the others. */}
      {goals.length % 2 === 1 && <View style={TILE} />}
    </View>
  );
}
