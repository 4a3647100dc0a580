import { createHelpers } from './helperProcess.ts';
import type { ReceiptContent } from './parseReceipt.ts';
import type { PictureToRead } from './readPicture.ts';

const read = createHelpers<PictureToRead, ReceiptContent[]>('./readingProcess.ts');

interface ReadOptions {
  householdId: string;
  /** The household's own day, as yyyy-MM-dd: no receipt is from a later one. */
  today: string;
  signal?: AbortSignal;
}

/**
 * Reads the receipts of a photo, which mostly shows one; a household's photos are read one after the other. An error, such
 * as after 30 seconds, may pass with the next try.
 */
export const readReceipts = (picture: Uint8Array, { today, ...order }: ReadOptions) => read({ picture, today }, order);
