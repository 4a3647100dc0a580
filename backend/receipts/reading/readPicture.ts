import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';
import { readText } from './readText.ts';

export interface PictureToRead {
  picture: Uint8Array;
  today: string;
}

export async function readPicture({ picture, today }: PictureToRead): Promise<ReceiptContent> {
  return parseReceipt(await readText(picture), today);
}
