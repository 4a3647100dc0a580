import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { UNMATCH_RETAIL_TRANSACTION_MUTATION } from './documents';
import { getCharge, type Receipt } from './receiptStatus';

/** Takes a receipt from a transaction that it doesn't belong to, and tells of a failure by itself. */
export function useUnlinkReceipt(receipt: Receipt) {
  const unlink = useWrite(UNMATCH_RETAIL_TRANSACTION_MUTATION);
  const retailTransactionId = getCharge(receipt)?.id;
  return useLoading(async () => {
    if (retailTransactionId) await unlink({ retailTransactionId }).catch(alertFailedWrite);
  });
}
