import { alertFailedWrite } from '@/lib/errors/alerts';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { Common_DeleteTransactionMutationDocument } from '@common/generated/graphql';

type Deletable = { id: string; splitTransactions?: readonly unknown[] };

/** Asks before it deletes. `onDeleted` runs only on the server's yes. */
export function useDeleteTransaction({ id, splitTransactions = [] }: Deletable, onDeleted: () => void) {
  const [mutate] = useMutation(Common_DeleteTransactionMutationDocument);

  const [isDeleting, deleteTransaction] = useLoading(async () => {
    try {
      const { data } = await mutate({ variables: { input: { id } } });
      throwIfHasMutationErrors(data);
      if (!data?.deleteTransaction?.deleted) throw new Error('The transaction was not deleted');
    } catch (failure) {
      return alertFailedWrite(failure);
    }
    onDeleted();
  });

  function confirmDeletion() {
    const subject = splitTransactions.length > 0 ? 'This transaction and its splits' : 'This transaction';
    showAlert('Delete transaction?', `${subject} will be permanently removed.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void deleteTransaction() },
    ]);
  }

  return { isDeleting, confirmDeletion };
}
