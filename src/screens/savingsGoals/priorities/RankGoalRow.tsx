/*
 * Draws one goal in the priority list with its picture, name, place and drag handle. It keeps no
 * state; the list tells it its place and whether it is being dragged.
 */
import { View } from 'react-native';
import { DragDots } from '@/components/kit/lists/DragDots';
import { QelText } from '@/components/qel/QelText';
import { GoalImage } from '../shared/GoalImage';
import { cn } from '@/theme/classNames';
import type { GoalPicture } from '@common/lib/savingsGoals/goalImageUri';

interface Props {
  goal: GoalPicture & { name: string };
  /**
   * Counted from 1, as the caller adds one to the list's index. The top goal reads "#1".
   */
  place: number;
  /**
   * Colours a border that is there all along but transparent, so picking up a row doesn't change
   * its size.
   */
  isDragging: boolean;
}

export function RankGoalRow({ goal, place, isDragging }: Props) {
  return (
    <View
      className={cn(
        'my-3xs flex-row items-center gap-sm rounded-lg border border-transparent bg-background-primary p-sm shadow-sm',
        isDragging && 'border-border-primary shadow-lg',
      )}
    >
      <GoalImage {...goal} showGradient={false} className="size-12 rounded-sm bg-background-secondary" />
      <View className="flex-1">
        <QelText numberOfLines={1}>{goal.name}</QelText>
        <QelText size="sm" color="secondary">
          #{place}
        </QelText>
      </View>
      <DragDots />
    </View>
  );
}
