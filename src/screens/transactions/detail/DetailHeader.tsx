import { View } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelText } from '@/components/qel/QelText';
import { formatISODate } from '@common/lib/dates';
import { ReviewTransactionButton } from '../review/ReviewTransactionButton';
import type { DetailTransaction } from './documents';
import { EditCurrencyHeader } from './EditCurrencyHeader';
import type { TransactionEdits } from './useTransactionEdits';

type Props = { transaction: DetailTransaction; edits: TransactionEdits; isLocked: boolean; onOpenSplits: () => void };

export function DetailHeader({ transaction, edits, isLocked, onOpenSplits }: Props) {
  const { amount, date, pending, needsReview, isSplitTransaction, splitTransactions } = transaction;
  const hasSplits = splitTransactions.length > 0;

  return (
    <View className="items-center gap-sm py-xs">
      <View className="w-full items-center gap-2xs">
        <EditCurrencyHeader
          value={amount}
          // The amounts of a split have to add up, so they change together on the split screen.
          editable={!isLocked && !hasSplits && !isSplitTransaction}
          onChange={(newAmount) => {
            if (newAmount !== amount) void edits.attemptUpdateTransaction({ amount: newAmount });
          }}
          caption={
            <View className="flex-row flex-wrap items-center justify-center gap-x-xs gap-y-2xs">
              <QelText color="secondary">{formatISODate(date, 'cccc, MMMM d, y')}</QelText>
              {pending && <QelBadge color="yellow">Pending</QelBadge>}
            </View>
          }
        />
        {isLocked && (
          <QelText size="sm" color="secondary" className="max-w-[320px] text-center">
            Its amount, date, merchant and category can be changed once it has posted.
          </QelText>
        )}
      </View>
      <View className="flex-row flex-wrap justify-center gap-xs">
        {!hasSplits && (
          <ReviewTransactionButton
            needsReview={needsReview}
            onPressReview={edits.markReviewed}
            onPressNeedsReview={() => edits.requestReview(null)}
          />
        )}
        {!isLocked && !isSplitTransaction && (
          <DefaultButton size="small" leftIcon="split" onPress={onOpenSplits}>
            {hasSplits ? 'Edit splits' : 'Split'}
          </DefaultButton>
        )}
      </View>
    </View>
  );
}
