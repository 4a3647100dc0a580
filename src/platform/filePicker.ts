import { getDocumentAsync } from 'expo-document-picker';
import type { PickedFile } from './pickedFile';

/** Lets the person choose one file of these media types; nothing when they don't. */
export async function chooseFile(types: string[]): Promise<PickedFile | undefined> {
  const { assets } = await getDocumentAsync({ type: types, copyToCacheDirectory: true, base64: false });
  const file = assets?.[0];
  return file && { uri: file.uri, fileName: file.name, fileSize: file.size, type: file.mimeType };
}
