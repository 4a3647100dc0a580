import type { PickedFile } from '@/platform/pickedFile';
import { MAX_FILE_SIZE_BYTES } from '@common/rules/limits';

/** A picture to upload, on this device. */
export interface ReceiptFile {
  name: string;
  /** The media type. */
  type: string;
  uri: string;
  /** In bytes; 0 when it isn't known. */
  size: number;
}

export const isTooLarge = ({ size }: ReceiptFile) => size > MAX_FILE_SIZE_BYTES;

export const toReceiptFile = ({ fileName, fileSize, type, uri }: PickedFile): ReceiptFile => ({
  name: fileName || 'receipt.jpg',
  size: fileSize ?? 0,
  type: type || 'image/jpeg',
  uri,
});
