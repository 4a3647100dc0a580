/*
 * Turns outside requests for receipts into open screens. Requests for the camera and for a bulk
 * upload wait in the store, and an effect for each takes its request out and shows the modal. Two
 * further effects run when the app comes to the front: one puts a pending scan action into the
 * store, the other hands shared items to handleShareIntent, which may in turn put a bulk request
 * there.
 */
import { noop } from 'es-toolkit';
import { useEffect } from 'react';
import { track } from '@/lib/analytics/analytics';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { AppStateStatus } from '@/platform/appState';
import { getPendingScanReceiptAction } from '@/platform/pendingReceiptAction';
import { getSharedTypes } from '@/platform/sharedItems';
import { getAppState } from '@/state/appState/selectors';
import { useDispatch, useSelector } from '@/state/hooks';
import { getShouldOpenBulkUploadFromShare, getShouldOpenScanReceiptCamera } from '@/state/linking/selectors';
import { setShouldOpenBulkUploadFromShare, setShouldOpenScanReceiptCamera } from '@/state/linking/slice';
import { MagicImportEventNames } from '@common/constants/analytics';
import { openReceiptList } from './openReceiptList';
import { MagicImportBulkUploadScreenRoute, MagicImportCameraScreenRoute } from './routes';

/** Follows links to the camera, and takes pictures that other apps share. Both wait for a signed-in, unlocked app. */
export function useReceiptRequests() {
  const { showModal } = useNavigation();
  const dispatch = useDispatch();
  const photo = useSelector(getShouldOpenScanReceiptCamera);
  const share = useSelector(getShouldOpenBulkUploadFromShare);

  useEffect(() => {
    if (!photo) return;
    // The request is cleared before the modal opens, so that a later run of the effect can't open
    // it again. The local photo still holds the values.
    dispatch(setShouldOpenScanReceiptCamera(null));
    showModal(MagicImportCameraScreenRoute, { ...photo, onSyncStarted: openReceiptList });
  }, [photo, dispatch, showModal]);

  useEffect(() => {
    if (!share) return;
    dispatch(setShouldOpenBulkUploadFromShare(null));
    showModal(MagicImportBulkUploadScreenRoute, { files: share.files, entryPoint: 'share' });
  }, [share, dispatch, showModal]);

  const isInFront = useSelector(getAppState) === AppStateStatus.Active;
  useEffect(() => {
    if (!isInFront) return;
    // A failed lookup is ignored, as if no action were pending.
    getPendingScanReceiptAction().then((source) => {
      if (!source) return;
      track(MagicImportEventNames.ScanReceiptShortcutOpened, { source });
      dispatch(setShouldOpenScanReceiptCamera({ source, openGallery: false }));
    }, noop);
  }, [isInFront, dispatch]);

  const { isOn, isSplitReady } = useFeatureFlag('feat-bulk-receipt-upload-mobile', 'on');
  useEffect(() => {
    // The flag decides whether several pictures may be taken, and handling a share clears it, so
    // starting before the flag is ready could lose all but one. With nothing shared, the module
    // isn't even loaded.
    if (!isInFront || !isSplitReady || getSharedTypes().length === 0) return;
    void import('./share/handleShareIntent').then(({ handleShareIntent }) => handleShareIntent(isOn));
  }, [isInFront, isSplitReady, isOn]);
}
