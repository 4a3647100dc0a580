import { Refusal } from '../../frame/refusal.ts';
import { createHelperProcess, UnreadablePicture } from './helperProcess.ts';
import type { ReceiptContent } from './parseReceipt.ts';

const read = createHelperProcess<ReceiptContent>('./readingProcess.ts');

interface ReadOptions {
  /** The household's own day, as yyyy-MM-dd: no receipt is from a later one. */
  today: string;
  signal?: AbortSignal;
}

/** Reads a photographed receipt. Refuses what is no picture; any other error may pass if it is tried again. */
export async function readReceipt(picture: Uint8Array, { today, signal }: ReadOptions) {
  try {
    return await read({ picture, today }, signal);
  } catch (error) {
    if (error instanceof UnreadablePicture) throw new Refusal("This picture can't be read.");
    throw error;
  }
}
