/*
 * Takes a receipt from permission to a confirmed photo, steered by three pieces of state. The
 * access state picks the live camera or a problem view, a set photo replaces either with the
 * preview, and isUploading lays a cover over everything. The shutter and the library both end in
 * setPhoto with the same kind of file, so confirming works alike for both. The parent does the
 * sending through onConfirm and must close the view itself once that succeeds.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { alertPickerProblem } from '@/components/kit/media/useImagePicker';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { showAlert } from '@/platform/alert';
import { asksWhenOpened, canFlash, LiveCamera, requestCamera } from '@/platform/camera';
import type { CameraProblem, LiveCameraHandle, Photo } from '@/platform/cameraTypes';
import { launchImageLibrary } from '@/platform/imagePicker';
import { PICTURE_TOO_LARGE_MESSAGE } from '@common/rules/texts';
import { isTooLarge, type ReceiptFile } from '../receiptFiles';
import { getUploadProblem } from '../uploadReceipt';
import { CameraControlsView, type FlashMode } from './CameraControlsView';
import { MissingPermissionsView, NoCameraView } from './CameraProblemViews';
import { LoadingView } from './LoadingView';
import { PhotoPreview } from './PhotoPreview';

const getFileData = ({ uri, size }: Photo): ReceiptFile => ({
  name: `photo-${Date.now()}.jpeg`,
  type: 'image/jpeg',
  uri,
  size,
});

type Props = {
  onDismiss: () => void;
  /** Sends the photo; rejects when that has failed. */
  onConfirm: (file: ReceiptFile) => Promise<void>;
  openGalleryOnMount?: boolean;
};

/** Takes one photo of a receipt, or one from the library, and hands it on once the person is content with it. */
export function CameraView({ onDismiss, onConfirm, openGalleryOnMount = false }: Props) {
  const camera = useRef<LiveCameraHandle>(null);
  // Undefined means that the answer is still awaited: the controls are drawn, but no camera and no
  // problem view. Where the platform asks on opening, the camera is mounted at once and reports a
  // refusal through onProblem.
  const [access, setAccess] = useState<CameraProblem | 'allowed' | undefined>(asksWhenOpened ? 'allowed' : undefined);
  const [isReady, setIsReady] = useState(false);
  const [flashMode, setFlashMode] = useState<FlashMode>('off');
  const [photo, setPhoto] = useState<ReceiptFile>();
  const [isUploading, setIsUploading] = useState(false);

  // Stores the answer and also returns it, as MissingPermissionsView is handed this same function
  // for a further try.
  const requestPermission = useStableCallback(async () => {
    const isAllowed = await requestCamera();
    setAccess(isAllowed ? 'allowed' : 'refused');
    return isAllowed;
  });

  const selectFromGallery = useStableCallback(async () => {
    const { errorCode, assets } = await launchImageLibrary({ mediaType: 'photo', selectionLimit: 1 });
    if (errorCode) return alertPickerProblem(errorCode);
    // A result with neither an error code nor an asset leaves the screen as it was.
    const picked = assets?.[0];
    if (picked) setPhoto(getFileData({ uri: picked.uri, size: picked.fileSize ?? 0 }));
  });

  useEffect(() => {
    // A request that fails counts as a refusal, so the person gets the permission view and not an
    // endless start. The dependency has to keep its identity, or each render would ask again.
    if (!asksWhenOpened) requestPermission().catch(() => setAccess('refused'));
  }, [requestPermission]);
  useEffect(() => {
    if (openGalleryOnMount) void selectFromGallery();
  }, [openGalleryOnMount, selectFromGallery]);

  async function takePhoto() {
    try {
      // Without a mounted camera this yields undefined, and the press does nothing.
      const taken = await camera.current?.takePhoto();
      if (taken) setPhoto(getFileData(taken));
    } catch {
      showAlert('The photo could not be taken', 'Please try again.');
    }
  }

  function discard() {
    setPhoto(undefined);
    // The preview took the camera's place, so a new one is mounted now and has to report that it
    // is ready again.
    setIsReady(false);
  }

  async function upload(file: ReceiptFile) {
    // Checked before the cover goes up, so that this way out has nothing to undo.
    if (isTooLarge(file)) return showAlert('File too large', PICTURE_TOO_LARGE_MESSAGE);
    setIsUploading(true);
    try {
      // After success isUploading stays true, and the cover keeps the photo from being sent twice
      // while the parent closes the screen.
      await onConfirm(file);
    } catch (error) {
      // The photo stays, so that nobody has to find the receipt again.
      setIsUploading(false);
      alertFailedWrite(error, { title: 'Upload failed', text: getUploadProblem(error) });
    }
  }

  function renderCamera() {
    // The problem views get these too, so a person without a working camera can still pick a photo
    // or leave.
    const exits = { onDismiss, onSelectFromGallery: () => void selectFromGallery() };
    if (access === 'refused') return <MissingPermissionsView {...exits} onRequestPermission={requestPermission} />;
    if (access === 'missing' || access === 'insecure') return <NoCameraView problem={access} {...exits} />;
    return (
      <>
        {access && (
          <LiveCamera
            ref={camera}
            isFlashOn={flashMode === 'on'}
            onReady={() => setIsReady(true)}
            onProblem={setAccess}
          />
        )}
        <CameraControlsView
          {...exits}
          hasFlash={canFlash}
          flashMode={flashMode}
          isStarting={!isReady}
          onCapturePhoto={() => void takePhoto()}
          onToggleFlashMode={() => setFlashMode(flashMode === 'on' ? 'off' : 'on')}
        />
      </>
    );
  }

  return (
    <View className="flex-1 bg-black">
      {photo ? (
        <PhotoPreview uri={photo.uri} onDiscard={discard} onConfirm={() => void upload(photo)} />
      ) : (
        renderCamera()
      )}
      {isUploading && <LoadingView title="Uploading photo..." />}
    </View>
  );
}
