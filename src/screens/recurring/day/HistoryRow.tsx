/*
 * Draws one line of history, with the date on the left and the amount on the right. The sign of
 * the amount sets its colour, and a missing amount reads Pending.
 */
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

interface Props {
  date: string;
  /** Signed. The coming statement has none. */
  amount: Maybe<number>;
  /**
   * Left out for statements in an item's history, which have no screen to open from there.
   */
  onPress?: () => void;
}

/** An earlier transaction or statement: its day and its amount. */
export function HistoryRow({ date, amount, onPress }: Props) {
  // Zero and null part ways here: both take the primary colour, but 0 is formatted as an amount
  // while null reads Pending.
  return (
    <QelPressable
      onPress={onPress}
      className="min-h-11 flex-row items-center justify-between gap-default border-t border-divider-primary px-default py-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <QelText size="sm">{isoDateToAbbreviatedMonthDayAndYear(date)}</QelText>
      <QelText size="sm" color={(amount ?? 0) > 0 ? 'success' : 'primary'} className="tabular-nums">
        {amount == null ? 'Pending' : formatTransactionAmount(amount)}
      </QelText>
    </QelPressable>
  );
}
