/*
 * Shows a goal as a large pressable card, with its picture filling the whole area and the name,
 * amount and progress at the lower edge. The card only arranges these: GoalNameProgressBar decides
 * what is written and whether the account logos appear.
 */
import { StyleSheet, View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { AccountLogosGroup } from '@/screens/accounts/shared/AccountLogosGroup';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { cn } from '@/theme/classNames';
import type { GoalCardFieldsFragment } from '@common/generated/graphql';
import { GoalNameProgressBar } from './GoalNameProgressBar';

interface Props {
  goal: GoalCardFieldsFragment;
  disabled?: boolean;
  onPress: () => void;
}

export function GoalCard({ goal, disabled, onPress }: Props) {
  // Leaves out allocations that have no account, so the logos get a list without gaps.
  const accounts = (goal.accountAllocations ?? []).flatMap(({ account }) => account ?? []);
  // The picture comes first and fills the card, so that the text is drawn over it. The fixed
  // height gives it its room, and the hidden overflow cuts it to the rounded corners.
  return (
    <QelPressable
      disabled={disabled}
      onPress={onPress}
      className={cn('h-56 overflow-hidden rounded-lg bg-content-secondary shadow-sm', disabled && 'opacity-50')}
    >
      <GoalImage {...goal} size="medium" archived={!!goal.archivedAt} style={StyleSheet.absoluteFill} />
      <View className="flex-1 justify-end p-xl">
        <GoalNameProgressBar goal={goal} right={<AccountLogosGroup accounts={accounts} />} />
      </View>
    </QelPressable>
  );
}
