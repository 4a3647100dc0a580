/*
 * Draws one goal as a pressable row of fixed height: picture, name and amount on top, status and
 * this month's change below, then the progress bar. It loads nothing itself and takes the goal as
 * the dashboard's hook returns it. The card decides what a press does and which rows get a
 * divider.
 */
import { useWindowDimensions, View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { SavingsGoalProgressBar } from '@/screens/savingsGoals/shared/SavingsGoalProgressBar';
import { SavingsGoalStatusPill } from '@/screens/savingsGoals/shared/SavingsGoalStatusPill';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { useSavingsGoalStatusInfo } from '@/screens/savingsGoals/shared/useSavingsGoalStatusInfo';
import { Font } from '@/theme/typography';
import type { DashboardGoal } from './useSavingsGoalDashboardWidget';

/**
 * The card's skeleton uses the same number, so rows and placeholders line up. The row is exactly
 * this high whatever it holds, so a change to its contents has to fit or raise this too.
 */
export const GOAL_ROW_HEIGHT = 92;

interface Props {
  goal: DashboardGoal;
  /**
   * False for the last row, which has nothing below it to be divided from.
   */
  hasDivider: boolean;
  onPress: () => void;
}

/** A goal on the dashboard: what it holds, how it is doing, and what this month has brought. */
export function SavingsGoalDashboardRow({ goal, hasDivider, onPress }: Props) {
  const { shouldShowPill } = useSavingsGoalStatusInfo(goal);
  const { netContribution, balanceThisMonth } = goal;
  // The value comes from a hook, so the row is drawn again when the text size changes while the
  // app is open.
  const hasLargeText = useWindowDimensions().fontScale > 1.1;
  // A long name is cut to one line and gives way to the amount. The change starts from what the
  // goal held before this month: 500 now with 50 from this month starts at 450. The divider is
  // positioned absolutely and takes up no height, so rows with and without it are laid out alike.
  return (
    <QelPressable
      onPress={onPress}
      className="justify-center gap-xs px-default active:bg-background-primary-hover"
      style={{ height: GOAL_ROW_HEIGHT }}
    >
      <View className="flex-row items-center gap-sm">
        <GoalImage {...goal} showGradient={false} className="size-12 rounded-sm bg-background-secondary" />
        <View className="flex-1 gap-3xs">
          <View className="flex-row justify-between gap-sm">
            <QelText weight="medium" numberOfLines={1} className="shrink">
              {goal.name}
            </QelText>
            <QelText weight="medium" className="tabular-nums">
              {formatCurrency(netContribution)}
            </QelText>
          </View>
          <View className="flex-row items-center justify-between gap-sm">
            {shouldShowPill ? (
              <SavingsGoalStatusPill goal={goal} />
            ) : (
              <QelText size="sm" color="secondary">
                No target date
              </QelText>
            )}
            <TimeframeTrendIndicator
              startAmount={netContribution - balanceThisMonth}
              endAmount={netContribution}
              amountFormatter={formatCurrency}
              // Beside the pill, a phone then has room for the amount only.
              showPercentage={!hasLargeText}
              timeframeTitleStyle={Font.small}
            />
          </View>
        </View>
      </View>
      <SavingsGoalProgressBar size="sm" goal={goal} />
      {hasDivider && <View className="absolute inset-x-default bottom-0 h-px bg-divider-primary" />}
    </QelPressable>
  );
}
