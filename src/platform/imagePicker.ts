// The library has a browser form of its own, a file input, so one file serves every platform.
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  type ImagePickerOptions,
  type ImagePickerResult,
} from 'expo-image-picker';
import { Platform } from 'react-native';

import { requestCamera } from './cameraPermission';
import type { PickerResponse } from './pickedFile';
import { shrinkPicture } from './smallPicture';

export type ImageRequest = {
  mediaType: 'photo' | 'mixed';
  selectionLimit: number;
  /** For a picture that is only ever shown small: in pixels, how wide and high it is sent at most. */
  maxSide?: number;
};

function toOptions({ mediaType, selectionLimit }: ImageRequest): ImagePickerOptions {
  return {
    mediaTypes: mediaType === 'mixed' ? ['images', 'videos'] : ['images'],
    allowsMultipleSelection: selectionLimit > 1,
    selectionLimit,
    // At full quality a modern camera's photo can exceed the upload limits.
    quality: 0.8,
  };
}

async function toResponse(
  result: ImagePickerResult,
  { selectionLimit, maxSide }: ImageRequest,
): Promise<PickerResponse> {
  if (result.canceled) return { didCancel: true };
  // A browser's file input knows no limit.
  const assets = result.assets.slice(0, selectionLimit).map(({ uri, fileName, fileSize, mimeType }) => ({
    uri,
    fileName: fileName ?? undefined,
    fileSize,
    type: mimeType,
  }));
  return { assets: maxSide ? await Promise.all(assets.map((asset) => shrinkPicture(asset, maxSide))) : assets };
}

/** A browser's picker fails only at what it can't read. */
const FAILURE: PickerResponse = { errorCode: Platform.OS === 'web' ? 'unreadable' : 'failed' };

/** Asks for the camera permission where it is needed. Never rejects. */
export async function launchCamera(request: ImageRequest): Promise<PickerResponse> {
  try {
    // A browser asks by itself, and opens its picker only in the turn of the press.
    if (Platform.OS !== 'web' && !(await requestCamera())) return { errorCode: 'permission' };
    return await toResponse(await launchCameraAsync(toOptions(request)), request);
  } catch {
    return FAILURE;
  }
}

/** Never rejects. */
export async function launchImageLibrary(request: ImageRequest): Promise<PickerResponse> {
  try {
    return await toResponse(await launchImageLibraryAsync(toOptions(request)), request);
  } catch {
    return FAILURE;
  }
}
