import { MAX_FILE_SIZE_BYTES } from '@common/constants/transactions';
import type { PickedFile } from '@/platform/pickedFile';

/** A picture to upload, on this device. */
export interface ReceiptFile {
  name: string;
  /** The media type. */
  type: string;
  uri: string;
  /** In bytes; 0 when it isn't known. */
  size: number;
}

export const MAX_BULK_UPLOAD_COUNT = 10;

export const TOO_LARGE = 'This picture is larger than 10 MB. Please choose a smaller one.';

export const isTooLarge = ({ size }: ReceiptFile) => size > MAX_FILE_SIZE_BYTES;

export const toReceiptFile = ({ fileName, fileSize, type, uri }: PickedFile): ReceiptFile => ({
  name: fileName || 'receipt.jpg',
  size: fileSize ?? 0,
  type: type || 'image/jpeg',
  uri,
});
