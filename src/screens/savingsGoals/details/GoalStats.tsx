/*
 * Shows four figures of a goal as tiles in two columns of equal width. The figures are worked out
 * by getSavingsGoalSummaryStats, and a tile just decides how its amount looks.
 */
import { View } from 'react-native';
import { Currency } from '@/components/kit/text/Currency';
import { QelText } from '@/components/qel/QelText';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getAmountColor, getSavingsGoalSummaryStats } from '@common/lib/savingsGoals/amounts';

/**
 * A missing amount and 0 both show a dash, because the test is for a truthy value. A signed tile
 * writes 25 with a plus and takes its colour from getAmountColor, and its dash is paler. An
 * unsigned tile leaves the colour to Currency.
 */
function Stat({ label, amount, isSigned = false }: { label: string; amount: Maybe<number>; isSigned?: boolean }) {
  return (
    <View className="h-20 items-center justify-center gap-3xs rounded-lg bg-background-primary px-xs shadow-sm">
      {amount ? (
        <Currency
          value={amount}
          showPlusSignForPositiveValues={isSigned}
          fontStyle="medium"
          color={isSigned ? getAmountColor(amount) : undefined}
          lines={1}
          className="tabular-nums"
        />
      ) : (
        <QelText weight="medium" color={isSigned ? 'secondary' : 'primary'}>
          -
        </QelText>
      )}
      <QelText size="2xs" weight="medium" color="secondary" numberOfLines={1}>
        {label}
      </QelText>
    </View>
  );
}

/** What came of the goal so far. */
export function GoalStats({ goal }: { goal: GoalSummaryFieldsFragment }) {
  // Saved and available money are signed below, while spent and left to save are plain amounts.
  const { totalSaved, totalSpent, leftToSave, availableToSpend } = getSavingsGoalSummaryStats(goal);
  return (
    <View className="flex-row gap-sm">
      <View className="flex-1 gap-sm">
        <Stat label="Total saved" amount={totalSaved} isSigned />
        <Stat label="Total spent" amount={totalSpent} />
      </View>
      <View className="flex-1 gap-sm">
        <Stat label="Left to save" amount={leftToSave} />
        <Stat label="Available to spend" amount={availableToSpend} isSigned />
      </View>
    </View>
  );
}
