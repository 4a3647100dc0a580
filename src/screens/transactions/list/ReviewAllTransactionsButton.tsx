/*
 * Marks all transactions that match the filters as reviewed, after a confirmation. The press only
 * opens the dialog; confirming starts a single bulk write, and the button shows as pending until
 * that has ended. Success and a refusal by the server both lead to onCompleted, while other
 * failures end with the alert.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { countTransactions } from '@common/copy/transactions';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { formatThousands } from '@common/lib/numbers';
import { ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { BULK_UPDATE_TRANSACTIONS_MUTATION } from '../bulk/documents';

type Props = {
  /**
   * Counts as 0 while the caller has no number. The same value stands in the button and the
   * dialog, and goes to the server as the expected count.
   */
  totalCount?: number;
  /**
   * The selection is described by these filters alone, as no ids are sent. They must be those of
   * the list that totalCount was taken from.
   */
  filters: TransactionFilterInput;
  /** Runs whenever the server has answered, so that the list shows what it really did. */
  onCompleted: () => void;
  style?: StyleProp<ViewStyle>;
};

export function ReviewAllTransactionsButton({ totalCount = 0, filters, onCompleted, style }: Props) {
  const bulkUpdate = useWrite(BULK_UPDATE_TRANSACTIONS_MUTATION);

  // Failures of the write are caught inside, which is why the dialog can drop the promise with
  // void.
  const [isPending, markAllReviewed] = useLoading(async () => {
    try {
      await bulkUpdate({
        allSelected: true,
        expectedAffectedTransactionCount: totalCount,
        filters,
        updates: { reviewStatus: ReviewStatus.Reviewed },
      });
    } catch (failure) {
      alertFailedWrite(failure);
      // A GraphQlMutationError is an answer from the server, so the list is still refreshed. After
      // any other failure, such as a lost connection, onCompleted is not called.
      if (!(failure instanceof GraphQlMutationError)) return;
    }
    onCompleted();
  });

  const confirm = () =>
    showAlert('Mark All Reviewed', `This will mark all ${countTransactions(totalCount)} as reviewed.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Confirm', style: 'destructive', onPress: () => void markAllReviewed() },
    ]);

  return (
    <PrimaryButton size="medium" pending={isPending} onPress={confirm} style={style}>
      {`Mark all ${formatThousands(totalCount)} reviewed`}
    </PrimaryButton>
  );
}
