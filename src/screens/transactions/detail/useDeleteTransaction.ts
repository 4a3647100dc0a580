/*
 * Offers a confirmation that leads to the delete mutation, and a flag for the time it runs. The
 * alert's destructive button starts the write, which ends in either a failure alert or
 * `onDeleted`.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { Common_DeleteTransactionMutationDocument } from '@common/generated/graphql';

type Deletable = { id: string; splitTransactions?: readonly unknown[] };

/** Asks before it deletes. `onDeleted` runs only on the server's yes. */
export function useDeleteTransaction({ id, splitTransactions = [] }: Deletable, onDeleted: () => void) {
  const sendDeletion = useWrite(Common_DeleteTransactionMutationDocument);

  const [isDeleting, deleteTransaction] = useLoading(async () => {
    try {
      await sendDeletion({ input: { id } });
    } catch (failure) {
      // Returning here skips `onDeleted`, so the screen stays open after a failure.
      return alertFailedWrite(failure);
    }
    // Outside the `try`, so an error thrown by the callback isn't reported as a failed deletion.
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
