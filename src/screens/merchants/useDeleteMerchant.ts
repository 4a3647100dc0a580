/*
 * Gives back one callback that either deletes the merchant at once or opens a screen to choose a
 * successor. Both ways end in the same inner function, which sends the deletion, reports the
 * outcome and closes the modal.
 */
import { useRef } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { DELETE_MERCHANT_MUTATION } from './documents';
import type { EditedMerchant } from './editMerchantValues';
import { DeleteMerchantScreenRoute } from './routes';

/** Deletes a merchant and closes its editor. While anything is tied to it, it asks first who takes that over. */
export function useDeleteMerchant(merchant: EditedMerchant | null | undefined, afterDelete?: () => void) {
  const { dismissModal, push } = useNavigation();
  const deleteMerchant = useWrite(DELETE_MERCHANT_MUTATION);
  // A ref changes at once, so a second press in the same tick already sees it; state would wait
  // for a render.
  const isDeleting = useRef(false);

  return useStableCallback(async () => {
    if (!merchant) return;
    const { id: merchantId, name, transactionCount, ruleCount } = merchant;

    async function remove(moveToId?: string) {
      if (isDeleting.current) return;
      isDeleting.current = true;
      try {
        await deleteMerchant({ merchantId, moveToId });
      } catch (failure) {
        alertFailedWrite(failure);
        return;
      } finally {
        // Also runs after a failure, so the user can try again.
        isDeleting.current = false;
      }
      // Reached only on success, since the catch returns. A failure leaves the screens open.
      showAlert('Merchant successfully deleted', undefined, [{ text: 'Okay' }]);
      dismissModal();
      afterDelete?.();
    }

    if (merchant.canBeDeleted) return remove();
    push(DeleteMerchantScreenRoute, { merchantId, merchantName: name, transactionCount, ruleCount, onConfirm: remove });
  });
}
