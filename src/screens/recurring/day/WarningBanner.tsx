import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { cn } from '@/theme/classNames';

interface Props {
  /** Signed. */
  expectedAmount: number;
  /** The actual less the expected amount, both signed: above zero is to the good. */
  amountDiff: number;
  isIncome: boolean;
}

/** Tells how far a transaction was from what its merchant usually takes or pays. */
export function WarningBanner({ expectedAmount, amountDiff, isIncome }: Props) {
  const isFavourable = amountDiff > 0;
  const isLower = isIncome ? amountDiff < 0 : isFavourable;
  const difference = `${formatCurrency(Math.abs(amountDiff))} ${isLower ? 'lower' : 'higher'}`;

  return (
    <View
      className={cn('rounded-sm px-default py-xs', isFavourable ? 'bg-background-success' : 'bg-background-warning')}
    >
      <QelText size="sm" color={isFavourable ? 'success' : 'warning'}>
        {'This transaction was '}
        <QelText size="sm" weight="medium" color={isFavourable ? 'success' : 'warning'}>
          {difference}
        </QelText>
        {' than the expected amount of '}
        <QelText size="sm" weight="medium" color={isFavourable ? 'success' : 'warning'}>
          {formatTransactionAmount(expectedAmount)}
        </QelText>
        {' for this merchant'}
      </QelText>
    </View>
  );
}
