/*
 * Draws a goal as a pressable tile in one of two layouts: a tall one with a picture, amounts and
 * progress, or a low row once the goal is archived. Whether archivedAt is set decides between
 * them, not the status. The outer tile handles the press, the measuring and the caller's style, so
 * both layouts depend on nothing but the goal.
 */
import { StyleSheet, View, type LayoutChangeEvent, type StyleProp, type ViewStyle } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatGoalProgress } from '../formatGoalProgress';
import { GoalImage } from '../shared/GoalImage';
import type { Common_GetSavingsGoalsQuery as GoalsAnswer } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { getNonZeroAllocationAmounts } from '@common/lib/savingsGoals/amounts';
import { AccountLogosGroup } from '@/screens/accounts/shared/AccountLogosGroup';
import { SavingsGoalProgressBar } from '../shared/SavingsGoalProgressBar';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';

/**
 * Taken from the query's answer, so a field removed from that query shows up as a type error in
 * the tile that reads it.
 */
export type TileGoal = GoalsAnswer['savingsGoals'][number];

interface Props {
  goal: TileGoal;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
  /**
   * Attached to the outermost element, so it reports the size of the whole tile, in either layout.
   */
  onLayout?: (event: LayoutChangeEvent) => void;
}

/**
 * The picture fills a box of fixed height, so tiles keep the same picture area whatever the
 * image's proportions. The pill comes after the picture in the tree, which is what draws it on
 * top.
 */
function ActiveGoal({ goal }: { goal: TileGoal }) {
  // The two targets are independent, and each has its own fallback text. Without an amount there
  // is nothing to measure progress against, so both the percentage and the bar are left out, even
  // when a date is set.
  const { targetAmount, targetDate } = goal;
  // Accounts whose allocation has come down to zero get no logo. Only the account is kept from
  // each allocation, since the logos show no sums.
  const accounts = getNonZeroAllocationAmounts(goal.allocationAmountsByAccount).map(({ account }) => account);
  return (
    <View className="gap-xs p-sm pb-default">
      <View className="h-44 overflow-hidden rounded-sm bg-background-secondary">
        <GoalImage {...goal} size="medium" showGradient={false} style={StyleSheet.absoluteFill} />
        <SavingsGoalStatusPill goal={goal} hasBorder style={styles.pill} />
      </View>
      <View className="gap-xs px-2xs pt-2xs">
        <View className="flex-row items-center gap-xs">
          <View className="flex-1 flex-row items-center gap-xs">
            <QelText weight="medium" numberOfLines={2} className="shrink">
              {goal.name}
            </QelText>
            <AccountLogosGroup accounts={accounts} size={16} />
          </View>
          <QelText className="tabular-nums">{formatCurrency(goal.netContribution)}</QelText>
        </View>
        <View className="flex-row flex-wrap justify-between gap-x-xs">
          <QelText size="sm" color="secondary">
            {targetDate ? isoDateToAbbreviatedMonthDayAndYear(targetDate) : 'No target date'}
          </QelText>
          <QelText size="sm" color="secondary" className="tabular-nums">
            {targetAmount ? `${formatGoalProgress(goal)} of ${formatCurrency(targetAmount)}` : 'No target amount'}
          </QelText>
        </View>
        {!!targetAmount && <SavingsGoalProgressBar goal={goal} />}
      </View>
    </View>
  );
}

/**
 * Leaves out the money and the targets and keeps the name, the archiving date and the status. The
 * parent picks this layout only when archivedAt is set, but the goal's type does not carry that
 * over, so the date is checked again before it is formatted.
 */
function ArchivedGoal({ goal }: { goal: TileGoal }) {
  return (
    <View className="flex-row items-center gap-sm p-sm pr-default">
      <GoalImage {...goal} showGradient={false} className="size-10 rounded-sm bg-background-secondary" />
      <View className="flex-1">
        <QelText color="secondary" numberOfLines={1}>
          {goal.name}
        </QelText>
        {!!goal.archivedAt && (
          <QelText size="xs" color="secondary">
            Archived {isoDateToAbbreviatedMonthDayAndYear(goal.archivedAt)}
          </QelText>
        )}
      </View>
      <SavingsGoalStatusPill goal={goal} />
    </View>
  );
}

/** The tile of one savings goal. */
export function SavingsGoalCard({ goal, style, onPress, onLayout }: Props) {
  return (
    <QelPressable
      onPress={onPress}
      onLayout={onLayout}
      className="overflow-hidden rounded-lg bg-background-primary shadow-sm active:bg-background-primary-hover"
      style={style}
    >
      {goal.archivedAt ? <ArchivedGoal goal={goal} /> : <ActiveGoal goal={goal} />}
    </QelPressable>
  );
}

/**
 * The offsets count from the picture's box, the pill's direct parent, and not from the edge of the
 * tile.
 */
const styles = StyleSheet.create({ pill: { position: 'absolute', top: 12, left: 12 } });
