// The library has a browser form of its own, a file input, so one file serves every platform.
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  type ImagePickerOptions,
  type ImagePickerResult,
} from 'expo-image-picker';
import { Platform } from 'react-native';

import { awaitAnswer } from './awaitedAnswer';
import type { PickerResponse } from './pickedFile';

export type ImageRequest = { mediaType: 'photo' | 'mixed'; selectionLimit: number };

function toOptions({ mediaType, selectionLimit }: ImageRequest): ImagePickerOptions {
  return {
    mediaTypes: mediaType === 'mixed' ? ['images', 'videos'] : ['images'],
    allowsMultipleSelection: selectionLimit > 1,
    selectionLimit,
    // At full quality a modern camera's photo can exceed the upload limits.
    quality: 0.8,
  };
}

function toResponse(result: ImagePickerResult, { selectionLimit }: ImageRequest): PickerResponse {
  if (result.canceled) return { didCancel: true };
  // A browser's file input knows no limit.
  const assets = result.assets.slice(0, selectionLimit).map(({ uri, fileName, fileSize, mimeType }) => ({
    uri,
    fileName: fileName ?? undefined,
    fileSize,
    type: mimeType,
  }));
  return { assets };
}

/** Asks for the camera permission where it is needed. Never rejects. */
export async function launchCamera(request: ImageRequest): Promise<PickerResponse> {
  try {
    // A browser asks by itself, and opens its picker only in the turn of the press.
    if (Platform.OS !== 'web' && !(await awaitAnswer(requestCameraPermissionsAsync)).granted)
      return { errorCode: 'permission' };
    return toResponse(await awaitAnswer(() => launchCameraAsync(toOptions(request))), request);
  } catch {
    return { errorCode: 'failed' };
  }
}

/** Never rejects. */
export async function launchImageLibrary(request: ImageRequest): Promise<PickerResponse> {
  try {
    return toResponse(await awaitAnswer(() => launchImageLibraryAsync(toOptions(request))), request);
  } catch {
    return { errorCode: 'failed' };
  }
}
