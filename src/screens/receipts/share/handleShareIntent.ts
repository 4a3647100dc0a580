/*
 * Collects the pictures that other apps have shared and either uploads the one at once or hands
 * several to the bulk upload screen through the store. The path runs from handleShareIntent
 * through takeSharedPictures, which copies the items and clears the share, to uploadShared or a
 * dispatch that useReceiptRequests answers by opening the screen. A module flag and the pending
 * request in the store keep two runs from overlapping. Problems are told in a toast overlay,
 * because no component is rendered here that could show them.
 */
import { noop } from 'es-toolkit';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { QelToast, type QelToastProps } from '@/components/qel/QelToast';
import { ToastNavV2 } from '@/components/qel/toast/ToastNavV2';
import { track } from '@/lib/analytics/analytics';
import { areStandInsOn } from '@/lib/auth/standIns';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { layer } from '@/navigation/layer/commands';
import { whenUncovered } from '@/navigation/waitingRequests';
import { deleteCopy } from '@/platform/copies';
import { isWeb } from '@/platform/device';
import { clearSharedItems, copySharedPictures, getSharedTypes } from '@/platform/sharedItems';
import { getShouldOpenBulkUploadFromShare } from '@/state/linking/selectors';
import { setShouldOpenBulkUploadFromShare } from '@/state/linking/slice';
import { getStore } from '@/state/storeRef';
import { spacePx } from '@/theme/tokens';
import { MagicImportEventNames } from '@common/constants/analytics';
import { PICTURE_TOO_LARGE_MESSAGE } from '@common/rules/texts';
import { MAX_BULK_UPLOAD_COUNT } from '@common/rules/limits';
import { openReceiptList } from '../openReceiptList';
import { isTooLarge, type ReceiptFile } from '../receiptFiles';
import { getUploadProblem, uploadMagicImportAttachment } from '../uploadReceipt';

const SOURCE = 'share_sheet';
const TOAST_MS = 6000;
const NOT_UPLOADED = 'Receipt not uploaded';

/** A toast without a screen of its own, since the person may have left the list by then. */
const toast = {
  open(props: QelToastProps) {
    // The window metrics are read outside React, where no hook can supply the insets, and may be
    // null; the toast then sits just spacePx.xl above the bottom edge.
    const bottom = spacePx.xl + (initialWindowMetrics?.insets.bottom ?? 0);
    const passProps = {
      Component: QelToast,
      props,
      timeout: TOAST_MS,
      style: { position: 'absolute', left: spacePx.default, right: spacePx.default, bottom },
      onDidClose: noop,
    };
    const { componentName: name, options } = ToastNavV2;
    whenUncovered(() => void layer.showOverlay({ component: { name, options, passProps } }));
  },
};

const tellOfProblem = (description: string) => toast.open({ variant: 'error', title: NOT_UPLOADED, description });

async function uploadShared(file: ReceiptFile) {
  openReceiptList();
  // The list is already open by now, so the toast about a picture that is too large appears in the
  // same place as one about a failed upload. No request is sent for it.
  if (isTooLarge(file)) return tellOfProblem(PICTURE_TOO_LARGE_MESSAGE);
  try {
    const syncId = await uploadMagicImportAttachment(file);
    track(MagicImportEventNames.AttachmentUploaded, { syncId, source: SOURCE });
  } catch (cause) {
    captureException(new Error('Error uploading share intent attachment', { cause }));
    alertFailedWrite(cause, { toast, title: NOT_UPLOADED, text: getUploadProblem(cause) });
  }
}

/** Whatever it was, it is cleared, or every return to the app would find it again. */
async function takeSharedPictures(limit: number): Promise<ReceiptFile[]> {
  try {
    const types = getSharedTypes();
    // In a browser the share is taken only when areStandInsOn resolves to true; elsewhere that
    // call is skipped. Leaving here still runs the finally block.
    if (types.length === 0 || (isWeb && !(await areStandInsOn()))) return [];
    track(MagicImportEventNames.ShareSheetInitiated, { mimeType: types[0], source: SOURCE, fileCount: types.length });
    // The await matters: without it the finally block would clear the shared items while they were
    // still being copied.
    return await copySharedPictures(limit);
  } finally {
    clearSharedItems();
  }
}

/**
 * Kept at module level because the effect that calls handleShareIntent can fire again while an
 * earlier run is still copying or uploading.
 */
let isRunning = false;

/** Takes what other apps have shared: uploads a single picture at once, and lets the person look over several. */
export async function handleShareIntent(canTakeSeveral: boolean) {
  const { dispatch, getState } = getStore();
  // A pending bulk request means that earlier files have not been picked up yet, and another
  // dispatch could replace them. Returning here leaves the new share uncleared.
  if (isRunning || getShouldOpenBulkUploadFromShare(getState())) return;
  isRunning = true;
  try {
    const files = await takeSharedPictures(canTakeSeveral ? MAX_BULK_UPLOAD_COUNT : 1);
    const [picture] = files;
    // The copies of several pictures must outlive this function, since the bulk upload screen
    // shows and sends them; its hook deletes them later.
    if (files.length > 1) dispatch(setShouldOpenBulkUploadFromShare({ files }));
    else if (picture) {
      // A failed upload doesn't throw, because uploadShared tells of it by itself, so the copy is
      // deleted after success and failure alike.
      await uploadShared(picture);
      deleteCopy(picture.uri);
    }
  } catch (cause) {
    captureException(new Error('Error handling share intent', { cause }));
    tellOfProblem('The shared picture could not be read.');
  }
  isRunning = false;
}
