import { ALL_AGREE, rateFigures } from './agree.ts';
import { flatten } from './flatten.ts';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';
import { preparePage, readPage } from './readText.ts';

/** Heights of letters in pixels. Which ones are misread changes with their size. */
const [SMALLER, USUAL, LARGER] = [19, 24, 31];
/** Of 100. Below it, a picture may lie on its side or its head. */
const SURE = 70;
/** No new try begins later. */
const MAX_TRYING_MS = 4000;

export interface PictureToRead {
  picture: Uint8Array;
  today: string;
}

/** Reads a receipt again, in other ways, until its figures agree. */
export async function readPicture({ picture, today }: PictureToRead): Promise<ReceiptContent> {
  const started = performance.now();
  const isLate = () => performance.now() - started > MAX_TRYING_MS;
  const page = await preparePage(picture);

  let upright = { ...(await readPage(page, USUAL)), degrees: 0 };
  for (const degrees of [180, 90, 270]) {
    if (upright.confidence >= SURE || isLate()) break;
    const turned = await readPage(page, USUAL, degrees);
    if (turned.confidence > upright.confidence) upright = { ...turned, degrees };
  }

  const { degrees } = upright;
  let best = parseReceipt(upright.text, today);
  const tries = [
    () => readPage(page, SMALLER, degrees),
    () => readPage(flatten(page), USUAL, degrees),
    () => readPage(page, LARGER, degrees),
  ];
  for (const read of tries) {
    if (rateFigures(best) === ALL_AGREE || isLate()) break;
    const next = parseReceipt((await read()).text, today);
    const [better, other] = rateFigures(next) > rateFigures(best) ? [next, best] : [best, next];
    best = { ...better, merchantName: better.merchantName ?? other.merchantName, date: better.date ?? other.date };
  }
  return best;
}
