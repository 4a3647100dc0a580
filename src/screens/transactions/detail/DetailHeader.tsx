/*
 * Draws the head of a transaction's detail: the amount with its date, a note while it is locked,
 * and the buttons for reviewing and splitting. A new amount goes to
 * `edits.attemptUpdateTransaction`, and a result of `undefined` is passed on to the figure as a
 * failed change. A transaction with parts has no review button, just the one that opens its
 * splits.
 */
import { View } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { DetailFigure } from '@/components/pages/DetailFigure';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelText } from '@/components/qel/QelText';
import { formatISODate } from '@common/lib/dates';
import { ReviewTransactionButton } from '../review/ReviewTransactionButton';
import type { DetailTransaction } from './documents';
import { EditCurrencyHeader } from './EditCurrencyHeader';
import type { TransactionEdits } from './useTransactionEdits';

type Props = { transaction: DetailTransaction; edits: TransactionEdits; isLocked: boolean; onOpenSplits: () => void };

export function DetailHeader({ transaction, edits, isLocked, onOpenSplits }: Props) {
  const { amount, date, pending, needsReview, reviewedAt, reviewedByUser } = transaction;
  const { isSplitTransaction, splitTransactions } = transaction;
  // Tells a transaction that has parts. `isSplitTransaction` is a mark of its own, and either one
  // keeps the amount from being edited here.
  const hasSplits = splitTransactions.length > 0;
  // `false` while locked or for an `isSplitTransaction`, which React draws as nothing. So a locked
  // transaction with parts shows no button at all, and a locked one without parts just the review
  // controls.
  const splitButton = !isLocked && !isSplitTransaction && (
    <DefaultButton size="small" leftIcon="split" onPress={onOpenSplits}>
      {hasSplits ? 'Edit splits' : 'Split'}
    </DefaultButton>
  );

  return (
    <DetailFigure
      figure={
        <EditCurrencyHeader
          value={amount}
          // The amounts of a split have to add up, so they change together on the split screen.
          editable={!isLocked && !hasSplits && !isSplitTransaction}
          onChange={async (newAmount) => (await edits.attemptUpdateTransaction({ amount: newAmount })) !== undefined}
          caption={
            <View className="flex-row flex-wrap items-center justify-center gap-x-xs gap-y-2xs">
              <QelText color="secondary">{formatISODate(date, 'cccc, MMMM d, y')}</QelText>
              {pending && <QelBadge color="yellow">Pending</QelBadge>}
            </View>
          }
        />
      }
      note={isLocked && 'Its amount, date, merchant and category can be changed once it has posted.'}
      actions={
        hasSplits ? (
          splitButton
        ) : (
          <ReviewTransactionButton
            needsReview={needsReview}
            reviewedAt={reviewedAt}
            reviewedBy={reviewedByUser?.displayName}
            onPressReview={edits.markReviewed}
            onPressNeedsReview={() => edits.requestReview(null)}
          >
            {splitButton}
          </ReviewTransactionButton>
        )
      }
    />
  );
}
