// The library has a browser form of its own, a file input, so one file serves every platform.
import { getDocumentAsync } from 'expo-document-picker';

import type { PickerResponse } from './pickedFile';

/** Lets the person choose files of the given media types: `pickDocuments({ types: ['application/pdf'] })`. Never rejects. */
export async function pickDocuments({ types = ['*/*'], multiple = false } = {}): Promise<PickerResponse> {
  try {
    const result = await getDocumentAsync({ type: types, multiple, base64: false });
    if (result.canceled) return { didCancel: true };
    return {
      assets: result.assets.map(({ uri, name, size, mimeType }) => ({
        uri,
        fileName: name,
        fileSize: size,
        type: mimeType,
      })),
    };
  } catch {
    return { errorCode: 'failed' };
  }
}
