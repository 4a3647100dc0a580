/*
 * Draws a pressable row for a goal: its picture, its name on a single line, a detail below and a
 * chevron at the end. The caller decides what the detail says, what a press does and whether a
 * pill stands before the chevron.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import type { GoalPicture } from '@common/lib/savingsGoals/goalImageUri';

interface Props {
  /**
   * The whole object is spread into `GoalImage`, so it has to carry the picture's fields besides
   * the name.
   */
  goal: GoalPicture & { name: string };
  detail: string;
  pill?: ReactNode;
  onPress: () => void;
}

export const GoalRow = ({ goal, detail, pill, onPress }: Props) => (
  <QelPressable
    onPress={onPress}
    className="flex-row items-center gap-sm rounded-lg bg-background-primary p-default shadow-sm active:bg-background-primary-hover"
  >
    <GoalImage {...goal} size="small" showGradient={false} className="size-12 rounded-sm bg-background-secondary" />
    <View className="flex-1">
      <QelText weight="medium" numberOfLines={1}>
        {goal.name}
      </QelText>
      <QelText size="sm" color="secondary">
        {detail}
      </QelText>
    </View>
    {pill}
    <Icon name="chevron-right" size={16} color="content.secondary" />
  </QelPressable>
);
