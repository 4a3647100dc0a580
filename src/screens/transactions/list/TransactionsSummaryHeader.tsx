/*
 * Shows the number of transactions and, once known, their sum in a card above the list. It is
 * memoised on these two values.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { MoneyText } from '@/components/kit/text/MoneyText';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@/lib/privacy/formatNumbers';

/**
 * Fixed, so that a sum arriving late does not change the height and push the rows down.
 */
const HEIGHT = 56;

type Props = { count: number; sum?: number };

/** The count comes with the first rows; the sum may follow a moment later. */
export const TransactionsSummaryHeader = memo(function TransactionsSummaryHeader({ count, sum }: Props) {
  // An undefined sum leaves its place empty, whereas 0 is shown as an amount. The left side may
  // shrink and wrap; the sum may not.
  return (
    <View
      testID="transactions-summary"
      className="flex-row items-center justify-between gap-default rounded-lg bg-background-primary px-default"
      style={{ height: HEIGHT }}
    >
      <View className="shrink flex-row flex-wrap items-baseline gap-x-xs">
        <QelText weight="medium">Total</QelText>
        <QelText size="sm" color="secondary" numberOfLines={1}>
          {pluralize('transaction', count, { inclusive: true })}
        </QelText>
      </View>
      {sum !== undefined && <MoneyText amount={sum} fontStyle="medium" className="shrink-0" />}
    </View>
  );
});
