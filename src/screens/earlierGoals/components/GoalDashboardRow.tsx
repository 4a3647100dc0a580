/*
 * Shows a goal as a pressable row with picture, name, amount, progress bar and the trend of the
 * current month. The amount and progress come from shared helpers, and the trend is worked out
 * from the amount and the summed changes of the goal's accounts. The amount at the start of the
 * month isn't read from the goal but calculated back from these two.
 */
import { View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import type { GoalDashboardRowFieldsFragment } from '@common/generated/graphql';
import {
  getGoalDisplayAmount,
  getGoalDisplayProgress,
  invertAmountIfDebtGoal,
  sumCurrentMonthChangesForAllocations,
} from '@common/lib/earlierGoals/earlierGoals';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';

/** One goal with its progress, and what this month has changed. */
export function GoalDashboardRow({ goal, onPress }: { goal: GoalDashboardRowFieldsFragment; onPress: () => void }) {
  const { type, accountAllocations } = goal;
  const amount = getGoalDisplayAmount(goal);
  // The changes are added up first and converted once for the goal's type. The result has to
  // follow the same sign convention as the amount above, because the two are subtracted below.
  const change = invertAmountIfDebtGoal(sumCurrentMonthChangesForAllocations(accountAllocations), type);
  // The trend runs from the amount before this month's change to the amount now: with 500 now and
  // a change of 100 it goes from 400 to 500. The progress helper gives a fraction, which the bar
  // needs in percent, so 0.6 becomes 60.
  return (
    <QelPressable
      onPress={onPress}
      className="gap-xs border-b border-divider-primary p-default active:bg-background-primary-hover"
    >
      <View className="flex-row items-center gap-sm">
        <GoalImage {...goal} size="small" showGradient={false} className="size-10 rounded-md bg-background-secondary" />
        <View className="flex-1">
          <QelText size="sm" weight="medium" color="secondary" numberOfLines={1}>
            {goal.name}
          </QelText>
          <QelText size="lg" weight="medium" className="tabular-nums">
            {formatCurrencyNoCents(amount)}
          </QelText>
        </View>
      </View>
      <QelProgress color="progress.success" value={100 * getGoalDisplayProgress(goal)} />
      <TimeframeTrendIndicator
        startAmount={amount - change}
        endAmount={amount}
        timeframeDisplay="this month"
        uppercaseTimeframe={false}
        isAsset={type !== GoalType.Debt}
      />
    </QelPressable>
  );
}
