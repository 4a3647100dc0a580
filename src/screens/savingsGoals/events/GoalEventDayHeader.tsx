/*
 * Draws the heading row of one day in a goal's list of events, with the date on the left and the
 * day's total on the right.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';

/** The heading over a day's events. */
export function GoalEventDayHeader({ date, total }: { date: string; total: number }) {
  // The total loses its sign, so the colour alone tells the direction: 20 and -20 both read as 20,
  // the first in the success colour. A total of 0 looks like a negative one.
  return (
    <View className="min-h-9 flex-row items-center justify-between gap-sm border-b border-divider-primary bg-background-secondary px-default">
      <QelText role="heading" aria-level={3} size="sm" weight="medium" color="secondary">
        {isoDateToAbbreviatedMonthDayAndYear(date)}
      </QelText>
      <QelText size="sm" weight="medium" color={total > 0 ? 'success' : 'secondary'} className="tabular-nums">
        {formatCurrency(Math.abs(total))}
      </QelText>
    </View>
  );
}
