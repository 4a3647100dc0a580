/*
 * Offers camera and library in an action sheet and passes the picked files to the caller's
 * callbacks. A press runs `pick`, which launches the source and then reports a cancel, shows an
 * alert for an error code, or hands the files to `deliver`. The sheet and `show` share one ref, so
 * `show` does nothing until the caller has rendered the returned sheet.
 */
import { useCallback, useMemo, useRef, type ComponentProps } from 'react';

import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { errorAlert } from '@/lib/errors/alerts';
import { showAlert } from '@/platform/alert';
import { launchCamera, launchImageLibrary, type ImageRequest } from '@/platform/imagePicker';
import type { PickedFile } from '@/platform/pickedFile';

import { openAppSettings } from '@/platform/systemSettings';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';
import { ActionSheet, type ActionSheetHandle, type ActionSheetOption } from '../overlays/ActionSheet';

export type PickedImage = PickedFile & { source: 'camera' | 'gallery' };

type ImagePickerOptions = Partial<ImageRequest> & {
  onResponse: (image: PickedImage) => void;
  /** Called instead of `onResponse` when several photos were chosen from the library. */
  onMultiResponse?: (images: PickedImage[]) => void;
  onCancel?: () => void;
};

/**
 * `options` and `ref` are set by the hook; additional options follow the two built-in ones.
 */
type ImagePickerSheetProps = Omit<ComponentProps<typeof ActionSheet>, 'options' | 'ref'> & {
  additionalOptions?: readonly ActionSheetOption[];
};

export function alertPickerProblem(code: string) {
  if (code === 'unreadable') {
    return showAlert("This picture can't be read", 'Please choose another one, such as a JPEG or a PNG.');
  }
  // Any code but the two named here ends in the general message.
  if (code !== 'permission') return showAlert(DEFAULT_ERROR_MESSAGE);
  showAlert('Enable Camera Access', 'Please enable camera access for Quorvan in the settings app to continue.', [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Settings', onPress: () => void openAppSettings().catch(errorAlert) },
  ]);
}

/** The `maxSide` of avatars and logos. */
export const SMALL_PICTURE_PX = 512;

/** `[Sheet, { show }]`: a choice between camera and library. Size and type of the file are the caller's to check. */
export function useImagePicker({ mediaType = 'photo', selectionLimit = 1, maxSide, ...callbacks }: ImagePickerOptions) {
  const sheetRef = useRef<ActionSheetHandle>(null);

  // An empty list is a failure, not a cancel. Several photos from the camera, or from the library
  // without `onMultiResponse`, are cut down to the first.
  const deliver = useStableCallback((images: PickedImage[]) => {
    const [first] = images;
    if (!first) showAlert(DEFAULT_ERROR_MESSAGE);
    else if (first.source === 'gallery' && images.length > 1 && callbacks.onMultiResponse)
      callbacks.onMultiResponse(images);
    else callbacks.onResponse(first);
  });

  const pick = useStableCallback(async (source: PickedImage['source']) => {
    const launch = source === 'camera' ? launchCamera : launchImageLibrary;
    const { didCancel, errorCode, assets = [] } = await launch({ mediaType, selectionLimit, maxSide });
    // Files without a `uri` are dropped below, so an answer full of them reaches `deliver` as an
    // empty list.
    if (didCancel) callbacks.onCancel?.();
    else if (errorCode) alertPickerProblem(errorCode);
    else deliver(assets.filter(({ uri }) => uri).map((asset) => ({ ...asset, source })));
  });

  const libraryTitle = selectionLimit > 1 ? 'Select existing photos...' : 'Select existing photo...';

  // A new function would be a new component type to React, which would then remount the sheet and
  // lose its open state. A `selectionLimit` going from 1 to 3 does that, as it changes the title.
  const ImagePickerSheet = useCallback(
    ({ additionalOptions = [], ...props }: ImagePickerSheetProps) => (
      <ActionSheet
        {...props}
        ref={sheetRef}
        options={[
          { title: 'Take a photo', onPress: () => void pick('camera') },
          { title: libraryTitle, onPress: () => void pick('gallery') },
          ...additionalOptions,
        ]}
      />
    ),
    [libraryTitle, pick],
  );

  const controls = useMemo(() => ({ show: () => sheetRef.current?.show() }), []);
  return [ImagePickerSheet, controls] as const;
}
