import type { StyleProp, ViewStyle } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { useMutation } from '@/lib/graphQl/useMutation';
import { showAlert } from '@/platform/alert';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { countTransactions } from '@common/copy/transactions';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { formatThousands } from '@common/lib/numbers';
import { ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { BULK_UPDATE_TRANSACTIONS_MUTATION, hasSucceeded } from '../bulk/documents';

type Props = {
  totalCount?: number;
  filters: TransactionFilterInput;
  /** Runs whenever the server has answered, so that the list shows what it really did. */
  onCompleted: () => void;
  style?: StyleProp<ViewStyle>;
};

export function ReviewAllTransactionsButton({ totalCount = 0, filters, onCompleted, style }: Props) {
  const [bulkUpdate, { loading }] = useMutation(BULK_UPDATE_TRANSACTIONS_MUTATION);

  async function markAllReviewed() {
    try {
      const { data } = await bulkUpdate({
        variables: {
          allSelected: true,
          expectedAffectedTransactionCount: totalCount,
          filters,
          updates: { reviewStatus: ReviewStatus.Reviewed },
        },
      });
      if (!hasSucceeded(data?.bulkUpdateTransactions)) showAlert(GENERAL_ERROR_MESSAGE);
      onCompleted();
    } catch {
      showAlert(GENERAL_ERROR_MESSAGE);
    }
  }

  const confirm = () =>
    showAlert('Mark All Reviewed', `This will mark all ${countTransactions(totalCount)} as reviewed.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Confirm', style: 'destructive', onPress: () => void markAllReviewed() },
    ]);

  return (
    <PrimaryButton size="medium" pending={loading} onPress={confirm} style={style}>
      {`Mark all ${formatThousands(totalCount)} reviewed`}
    </PrimaryButton>
  );
}
