/*
 * Connects a receipt to the form for a new transaction: the receipt supplies the initial values,
 * and the form's onDone marks the receipt as completed on the server.
 */
import { captureException } from '@/lib/errors/errorService';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { AddTransactionScreenRoute } from '@/screens/transactions/routes';
import { COMPLETE_RETAIL_SYNC_MUTATION } from './documents';
import { convertRetailSyncToInferredTransaction } from './inferredTransaction';
import type { Receipt } from './receiptStatus';

/** Opens the form for a new transaction, filled from a receipt, which is done once the transaction exists. */
export function useCreateInferredTransaction() {
  const { showModal } = useNavigation();
  const [isCompletingRetailSync, complete] = useLoading(useWrite(COMPLETE_RETAIL_SYNC_MUTATION));

  function createInferredTransaction(receipt: Receipt) {
    showModal(AddTransactionScreenRoute, {
      initialValues: convertRetailSyncToInferredTransaction(receipt),
      onDone(transactionId) {
        // Without an id no transaction was created, and the receipt must stay open.
        if (!transactionId) return;
        // The transaction exists by now, so a failure here is only reported and not shown to the
        // person.
        complete({ syncId: receipt.id }).catch((cause) =>
          captureException(new Error('Failed to complete Retail Sync', { cause })),
        );
      },
    });
  }
  return [createInferredTransaction, { isCompletingRetailSync }] as const;
}
