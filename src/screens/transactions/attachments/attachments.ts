import { BYTES_PER_KILOBYTE } from '@common/constants/bytes';
import type { TransactionAttachment } from '@common/generated/graphql';
import { MAX_FILE_SIZE_BYTES } from '@common/rules/limits';
import { showAlert } from '@/platform/alert';
import type { PickedFile } from '@/platform/pickedFile';

/** A picked file that has not been sent anywhere. `size` is in bytes. */
export type LocalAttachment = { name: string; size: number; type: string; uri: string };

/** It has no id while it is being uploaded. */
export type ListedAttachment = Pick<TransactionAttachment, 'filename' | 'sizeBytes' | 'originalAssetUrl'> &
  Partial<Pick<TransactionAttachment, 'id' | 'extension'>>;

export type AttachmentItem<Value> = { value: Value; remove: () => void };

/** A camera names no file. */
export const toLocalAttachment = ({ fileName, fileSize, type, uri }: PickedFile): LocalAttachment => ({
  name: fileName || 'photo.jpg',
  size: fileSize ?? 0,
  type: type || 'image/jpeg',
  uri,
});

/** Answers whether it has refused the file. */
export function alertIfTooLarge({ name, size }: LocalAttachment) {
  if (size && size <= MAX_FILE_SIZE_BYTES) return false;
  showAlert('File too large', `The file ${name} is too large. Please, try again with a smaller file.`);
  return true;
}

const SIZE_UNITS = ['B', 'kB', 'MB', 'GB', 'TB'];

/** 1234 gives "1.23 kB". */
export function formatFileSize(bytes: number) {
  let size = Number(bytes.toPrecision(3));
  let unit = 0;
  for (; size >= BYTES_PER_KILOBYTE && unit < SIZE_UNITS.length - 1; unit++) size /= BYTES_PER_KILOBYTE;
  return `${Number(size.toPrecision(3))} ${SIZE_UNITS[unit]}`;
}
