/*
 * Builds the context menu of the credit score card from the tracking status. Enabled tracking can
 * be paused or removed, other tracked states can only be removed, and disabled tracking has no
 * menu. Removal asks for confirmation before anything is sent.
 */
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { showAlert } from '@/platform/alert';
import { SETTINGS_DATA } from '@common/copy/settingsData';
import { Common_DisconnectSpinwheelDocument, CreditScoreTrackingStatus } from '@common/generated/graphql';

const { TITLE, CONFIRMATION, DISCLAIMER, BUTTON } = SETTINGS_DATA.REMOVE_CREDIT_DATA_ACCESS;

/** What can be done about scores that are or were tracked; nothing before that. */
export function useCreditScoreMenu(status: CreditScoreTrackingStatus, pause: () => unknown) {
  // Must stay above the early return, since React needs the same hooks in each render and the
  // status can change between them.
  const disconnect = useWrite(Common_DisconnectSpinwheelDocument);
  if (status === CreditScoreTrackingStatus.DISABLED) return undefined;

  // The write starts only from the destructive button. Its failure is caught here because the
  // alert doesn't wait for it.
  const confirmRemoval = () =>
    showAlert(CONFIRMATION, DISCLAIMER, [
      { text: 'Cancel', style: 'cancel' },
      { text: BUTTON, style: 'destructive', onPress: () => void disconnect({}).catch(alertFailedWrite) },
    ]);

  const removal: ContextMenuAction = { title: TITLE, style: 'destructive', onPress: confirmRemoval };
  const isTracked = status === CreditScoreTrackingStatus.ENABLED;
  return {
    title: 'Credit score options',
    actions: isTracked ? [{ title: 'Pause tracking', onPress: () => void pause() }, removal] : [removal],
  };
}
