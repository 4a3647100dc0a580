/*
 * Lays out goals as wrapping tiles that open a goal's details when pressed, and draws matching
 * placeholders for the time of loading. Both use the same tile and list styles, so the columns
 * stay put when the goals replace the skeleton. The layout callbacks only report positions to the
 * parent; nothing is measured or kept here.
 */
import { View, type LayoutChangeEvent } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalCard, type TileGoal } from '../components/SavingsGoalCard';
import { GoalDetailsScreenRoute } from '../routes';

/**
 * A tile starts at 320 and grows to fill its line. Two share a line once it holds 640 plus the
 * gap; below that each wraps onto its own. The maximum width stops a tile from overflowing a
 * container narrower than 320.
 */
const TILE = { flexBasis: 320, flexGrow: 1, maxWidth: '100%' } as const;

const LIST = 'flex-row flex-wrap gap-sm';

interface Props {
  goals: readonly TileGoal[];
  /**
   * React Native reports a layout relative to the parent view, so a goal's offset on the page
   * needs the list's offset as well as its own.
   */
  onLayoutList?: (event: LayoutChangeEvent) => void;
  /**
   * Gets the goal's id along with the event, so one handler can serve all tiles. Left out, the
   * tiles receive no layout handler.
   */
  onLayoutGoal?: (goalId: string, event: LayoutChangeEvent) => void;
}

/** One column on a phone, two where there is room. */
export function GoalTiles({ goals, onLayoutList, onLayoutGoal }: Props) {
  const { push } = useNavigation();
  return (
    <View onLayout={onLayoutList} className={LIST}>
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

/** Two goals that are loading, under their heading. */
export const GoalTilesSkeleton = () => (
  <>
    <View className="h-8 flex-row items-end justify-between px-2xs pb-3xs">
      <QelSkeleton className="h-4.5 w-28 rounded-sm" />
      <QelSkeleton className="h-4.5 w-20 rounded-sm" />
    </View>
    <View className={LIST}>
      {[1, 2].map((tile) => (
        <View key={tile} className="gap-sm rounded-lg bg-background-primary p-sm pb-default shadow-sm" style={TILE}>
          <QelSkeleton className="h-44 rounded-sm" />
          <QelSkeleton className="mx-2xs h-5 w-40 rounded-sm" />
          <QelSkeleton className="mx-2xs h-4 w-28 rounded-sm" />
          <QelSkeleton className="mx-2xs h-2 rounded-full" />
        </View>
      ))}
    </View>
  </>
);
