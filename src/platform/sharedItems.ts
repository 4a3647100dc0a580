import { attempt } from 'es-toolkit';
import { File, Paths } from 'expo-file-system';
import { clearSharedPayloads, getResolvedSharedPayloadsAsync, getSharedPayloads } from 'expo-sharing';
import { placeCopy } from './copies';
import { randomUUID } from './uuid';

/** A picture from another app. `size` is in bytes. */
export type SharedPicture = { uri: string; type: string; name: string; size: number };

const isPicture = (type: string) => type.startsWith('image/');

/** Deletes what other apps have shared, the files too: copy first what is still needed. */
export const clearSharedItems = clearSharedPayloads;

/** The media types of what other apps have shared, without a wait: it may be asked at every return to the app. */
export function getSharedTypes(): string[] {
  try {
    return getSharedPayloads().map(({ mimeType = '' }) => mimeType);
  } catch {
    // A share that can't be read would fail again at every return.
    attempt(clearSharedPayloads);
    return [];
  }
}

/** Copies that outlive the clearing. Rejects when one can't be read. */
export async function copySharedPictures(limit: number): Promise<SharedPicture[]> {
  // For an address it would fetch the page behind it.
  if (!getSharedTypes().some(isPicture)) return [];
  const payloads = await getResolvedSharedPayloadsAsync();
  const pictures = payloads.filter(({ mimeType = '' }) => isPicture(mimeType)).slice(0, limit);
  return Promise.all(
    pictures.map(async ({ contentUri, contentMimeType, mimeType, originalName }) => {
      const name = originalName ?? 'receipt.jpg';
      // The other app chose the name, which may lead to another folder.
      const copy = placeCopy(`${randomUUID()}${Paths.extname(name)}`);
      await new File(contentUri ?? '').copy(copy);
      return { uri: copy.uri, type: contentMimeType ?? mimeType ?? 'image/jpeg', name, size: copy.size };
    }),
  );
}
