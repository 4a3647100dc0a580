/*
 * Draws a goal's recent months as bars around a shared zero line. The summaries are cut to the
 * latest ones, turned into rows and a range by a shared helper, then scaled so that every row uses
 * the same measure.
 */
import { dropWhile } from 'es-toolkit';
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { GoalDetailsFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { getGraphDataFromMonthlyContributionSummaries } from '@common/lib/earlierGoals/earlierGoals';

/**
 * Counted from the end of the summaries, so the cut and the drop of empty months both rely on the
 * oldest month coming first. Empty months after the first used one stay.
 */
const MONTHS_SHOWN = 12;

interface Props {
  summaries: NonNullable<GoalDetailsFieldsFragment['monthlyContributionSummaries']>;
  onPressMonth: (month: string) => void;
}

/** A bar for each month, the latest first: what came in to the right, what was taken out to the left. */
export function GoalMonths({ summaries, onPressMonth }: Props) {
  // The months before the first contribution say nothing.
  const used = dropWhile(summaries.slice(-MONTHS_SHOWN), ({ sumCredit, sumDebit }) => !sumCredit && !sumDebit);
  // The range holds the largest amounts taken out and added, which set the scale for all rows.
  const { sections, range } = getGraphDataFromMonthlyContributionSummaries(used);
  const [mostTaken, mostAdded] = range;
  // Falls back to 1 when both are zero, to avoid dividing by zero.
  const widest = mostTaken + mostAdded || 1;
  // With 100 as the most taken and 300 as the most added, the left part takes 25% of the width and
  // a credit of 150 takes 37.5%. A debit of 50 fills half of the left part.
  const toWidth = (amount: number) => `${(100 * amount) / widest}%` as const;

  if (used.length === 0) {
    return (
      <QelText size="sm" color="secondary" className="px-default py-2xs">
        Transactions that you link to this goal show here, month by month.
      </QelText>
    );
  }
  return sections[0]?.data.map(({ key, sum, sumCredit, sumDebit }) => (
    <QelPressable
      key={key}
      accessibilityLabel={`${isoDateToAbbreviatedMonthAndFullYear(key)}, ${formatCurrency(sum ?? 0)}`}
      onPress={() => onPressMonth(key)}
      className="flex-row items-center gap-sm px-default py-2xs active:bg-background-primary-hover"
    >
      <QelText size="sm" color="secondary" className="w-18">
        {isoDateToAbbreviatedMonthAndFullYear(key)}
      </QelText>
      <View className="h-4 flex-1 flex-row">
        <View className="flex-row justify-end" style={{ width: toWidth(mostTaken) }}>
          <View
            className="h-4 rounded-l-xs bg-content-danger"
            style={{ width: `${(100 * sumDebit) / (mostTaken || 1)}%` }}
          />
        </View>
        <View className="h-4 rounded-r-xs bg-progress-success" style={{ width: toWidth(sumCredit ?? 0) }} />
      </View>
      <QelText size="sm" className="min-w-20 text-right tabular-nums">
        {formatCurrency(sum ?? 0)}
      </QelText>
    </QelPressable>
  ));
}
