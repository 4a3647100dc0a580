/*
 * Offers a choice between the camera and the photo library, and leads to the matching screen. The
 * caller must render `choiceSheet`: `chooseReceipts` opens it through a ref, and does nothing
 * while the sheet isn't mounted.
 */
import { useRef } from 'react';
import { alertPickerProblem } from '@/components/kit/media/useImagePicker';
import { ActionSheet, type ActionSheetHandle } from '@/components/kit/overlays/ActionSheet';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { launchImageLibrary } from '@/platform/imagePicker';
import { MAX_BULK_UPLOAD_COUNT } from '@common/rules/limits';
import { toReceiptFile } from '../receiptFiles';
import { MagicImportBulkUploadScreenRoute, MagicImportCameraScreenRoute } from '../routes';

/** The ways to a new receipt: our own camera, which also works in a browser, or pictures that are there already. */
export function useChooseReceipts() {
  const { showModal } = useNavigation();
  const sheet = useRef<ActionSheetHandle>(null);
  const canTakeSeveral = useIsFeatureFlagOn('feat-bulk-receipt-upload-mobile', 'on');

  async function pick() {
    // The same flag sets this limit and the wording of the option, so the text doesn't promise
    // several photos where one is allowed.
    const selectionLimit = canTakeSeveral ? MAX_BULK_UPLOAD_COUNT : 1;
    // The default covers a result without assets, as after cancelling or an error.
    const { errorCode, assets = [] } = await launchImageLibrary({ mediaType: 'photo', selectionLimit });
    if (errorCode) alertPickerProblem(errorCode);
    // An asset without a uri can't be uploaded and is dropped. If none remain, the upload screen
    // isn't opened.
    const files = assets.filter(({ uri }) => uri).map(toReceiptFile);
    if (files.length > 0) showModal(MagicImportBulkUploadScreenRoute, { files, entryPoint: 'gallery' });
  }

  const choiceSheet = (
    <ActionSheet
      ref={sheet}
      options={[
        { title: 'Take a photo', onPress: () => showModal(MagicImportCameraScreenRoute, { source: 'list' }) },
        {
          title: canTakeSeveral ? 'Select existing photos...' : 'Select existing photo...',
          onPress: () => void pick(),
        },
      ]}
    />
  );
  return { choiceSheet, chooseReceipts: () => sheet.current?.show(), canTakeSeveral };
}
