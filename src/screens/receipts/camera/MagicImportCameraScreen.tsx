/*
 * Connects the camera to the upload of a receipt and to navigation. A confirmed photo is uploaded
 * and tracked, and then the modal closes, the local copy is deleted and the opener is told.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { track } from '@/lib/analytics/analytics';
import { layer } from '@/navigation/layer/commands';
import { disableGestures, enableGestures } from '@/navigation/presets';
import { useNavigation } from '@/navigation/useNavigation';
import { deleteCopy } from '@/platform/copies';
import { MagicImportEventNames } from '@common/constants/analytics';
import type { ReceiptFile } from '../receiptFiles';
import { uploadMagicImportAttachment } from '../uploadReceipt';
import { CameraView } from './CameraView';

type Props = {
  /** For analytics: what the camera was opened from. */
  source?: string;
  /** Starts with the photo library. */
  openGallery?: boolean;
  /** Called once the photo has arrived and the camera is closed. */
  onSyncStarted?: () => void;
};

export function MagicImportCameraScreen({ source = 'unknown', openGallery, onSyncStarted }: Props) {
  const { componentId, dismissModal } = useNavigation();

  async function upload(file: ReceiptFile) {
    // Keeps the modal from being swiped away in the middle of an upload. Only a failure turns
    // gestures on again, as success closes the screen.
    layer.mergeOptions(componentId, disableGestures);
    try {
      const syncId = await uploadMagicImportAttachment(file);
      track(MagicImportEventNames.AttachmentUploaded, { syncId, source });
    } catch (error) {
      layer.mergeOptions(componentId, enableGestures);
      // Passed on because CameraView lifts its cover and shows the alert only when this promise
      // rejects.
      throw error;
    }
    dismissModal();
    // Not before the upload has succeeded, as the preview and another attempt need the file.
    deleteCopy(file.uri);
    onSyncStarted?.();
  }

  return (
    <Screen statusBarDark={false} backgroundColor="trueBlack" hideFloatingDemoButton>
      <CameraView onDismiss={dismissModal} onConfirm={upload} openGalleryOnMount={openGallery} />
    </Screen>
  );
}
