/*
 * Draws one total as a title with its plan, a meter, and a line with what was spent and what
 * remains. Spending is split at the pace, if there is one: the part up to it makes the normal
 * fill, the part beyond it a second fill in another colour. Sentences underneath explain why plan
 * minus spending may differ from what remains.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelMeter } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import {
  getAvailableDisplayAmount,
  getBudgetedAmountWithRollover,
  getDisplayProgressPercent,
  getGroupTypeActualAmountLabel,
  getProgressBarColorForBudget,
  getRemainingTextColor,
  type BudgetAmountType,
} from '@common/lib/budget/amounts';
import { ROLLOVER_ICON_NAME } from './rolloverIcon';

type Props = {
  type: BudgetAmountType;
  title: string;
  budgeted: number;
  actual: number;
  remaining: number;
  /**
   * Signed: above zero is money left from earlier months, below zero is overspending carried
   * forward.
   */
  rollover?: number;
  offBudget?: number;
  /** Where spending would stand at an even pace, as a fraction of the bar. Only a flexible budget has a pace. */
  tickPercent?: number;
  animateOnMount?: boolean;
  /** Whether the screen itself says what has come from earlier months. */
  isRolloverTold?: boolean;
};

/** Why planned and spent don't come to what is left. */
const describeRollover = (amount: number) =>
  amount > 0
    ? `${formatCurrencyNoCents(amount)} came from earlier months`
    : `${formatCurrencyNoCents(-amount)} was overspent in earlier months`;
/**
 * The sign picks the sentence and the figure is printed without it: −266 reads as 266 that the
 * budget still counts. Zero would get the second sentence, so the render below leaves out anything
 * that rounds to 0.
 */
const describeOffBudget = (amount: number) =>
  amount > 0
    ? `The budget leaves out ${formatCurrencyNoCents(amount)} that became known later`
    : `The budget still counts ${formatCurrencyNoCents(-amount)} that no longer shows up`;

/** A total of the budget: what was planned, what came of it, and what is left. */
export const BudgetOverviewProgressBar = memo(function BudgetOverviewProgressBar(props: Props) {
  const { type, title, budgeted, actual, rollover = 0, offBudget = 0, tickPercent } = props;
  const { animateOnMount = true, isRolloverTold = false } = props;
  // The converted value, not props.remaining, is what the text shows and what the colours depend
  // on.
  const remaining = getAvailableDisplayAmount(props.remaining, type);
  const total = getBudgetedAmountWithRollover(budgeted, rollover);

  // The pace is taken from the plan alone, without rollover. With no tick, or a tick of 0, it is
  // infinite, so all spending counts as within the pace.
  const pace = tickPercent ? budgeted * tickPercent : Infinity;
  // The excess as a percentage of the plan: with 420 spent, 500 planned and a tick of 0.6, (420 −
  // 300) / 500 gives 24. Math.max keeps spending behind the pace from going negative, and the
  // check on budgeted avoids dividing by zero.
  const overPace = budgeted > 0 ? (Math.max(0, actual - pace) / budgeted) * 100 : 0;
  // Covers spending only up to the pace, 300 in that example. The track draws the longer fill,
  // fill + overPace, first and this one after it, so the excess is what stays visible of the
  // longer one.
  const fill = getDisplayProgressPercent(Math.min(actual, pace), total) * 100;
  // Being ahead of the pace counts as over even while money is left, as with 80 remaining in that
  // example.
  const remainingColor = getRemainingTextColor(type, remaining, overPace > 0 || remaining < 0);
  const barColor = getProgressBarColorForBudget(remaining, type);
  // Used only for the excess beyond the pace, hence the extra argument.
  const overColor = getProgressBarColorForBudget(remaining, type, true);

  return (
    <View className="gap-2xs">
      <View className="flex-row items-baseline gap-sm">
        <QelText size="sm" weight="medium" numberOfLines={1} className="flex-1">
          {title}
        </QelText>
        <QelText size="sm" className="tabular-nums">
          {formatCurrencyNoCents(budgeted)}
          <QelText size="sm" color="secondary">
            {' planned'}
          </QelText>
        </QelText>
      </View>
      <QelMeter value={fill} color={barColor} animated={animateOnMount} accessibilityLabel={title}>
        <QelMeter.Track>
          {overPace > 0 && <QelMeter.Fill value={fill + overPace} color={overColor} />}
          <QelMeter.Fill />
          {!!tickPercent && <QelMeter.Delimiter />}
        </QelMeter.Track>
        {!!tickPercent && <QelMeter.Tick value={tickPercent * 100} />}
      </QelMeter>
      <View className="flex-row items-center gap-2xs">
        <QelText size="sm" className="flex-1 tabular-nums">
          {formatCurrencyNoCents(actual)} {getGroupTypeActualAmountLabel(type)}
        </QelText>
        {rollover !== 0 && <Icon name={ROLLOVER_ICON_NAME} size={14} color={remainingColor} />}
        <Text size="small" color={remainingColor} className="tabular-nums">
          {formatCurrencyNoCents(remaining)}
          <QelText size="sm" color="secondary">
            {' remaining'}
          </QelText>
        </Text>
      </View>
      {!isRolloverTold && Math.round(rollover) !== 0 && (
        <QelText size="sm" color="secondary">
          {describeRollover(rollover)}
        </QelText>
      )}
      {total !== 0 && Math.round(offBudget) !== 0 && (
        <QelText size="sm" color="secondary">
          {describeOffBudget(offBudget)}
        </QelText>
      )}
    </View>
  );
});
