import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import type { GoalInfoRowFieldsFragment } from '@common/generated/graphql';

/** A goal's picture, rank and name. */
export const GoalInfoRow = ({ goal }: { goal: GoalInfoRowFieldsFragment }) => (
  <View className="flex-1 flex-row items-center gap-sm">
    <GoalImage {...goal} size="small" showGradient={false} className="size-10 rounded-sm bg-background-secondary" />
    <View className="flex-1">
      <QelText size="xs" weight="medium" color="secondary">
        #{goal.priority}
      </QelText>
      <QelText weight="medium" numberOfLines={1}>
        {goal.name}
      </QelText>
    </View>
  </View>
);
