import { parseReceipts } from './parseReceipts.ts';
import { readText } from './readText.ts';

export interface PictureToRead {
  picture: Uint8Array;
  today: string;
}

export const readPicture = async ({ picture, today }: PictureToRead) => parseReceipts(await readText(picture), today);
