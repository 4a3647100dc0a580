import { median, sortBy } from 'es-toolkit';
import { joinLines, type Words } from './joinLines.ts';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';
import { readText } from './readText.ts';

export interface PictureToRead {
  picture: Uint8Array;
  today: string;
}

/** Between two receipts, in heights of letters. */
const MIN_GAP = 1.5;

/** The words on both sides of each gap that goes through all of them, the widest gap first. */
function partAtGaps(words: Words[], isBeside: boolean) {
  const sizeOf = ({ width, height }: Words) => (isBeside ? width : height);
  const startOf = (piece: Words) => (isBeside ? piece.x : piece.y) - sizeOf(piece) / 2;
  const sorted = sortBy(words, [startOf]);
  let end = Infinity;
  const gaps = sorted.map((piece, index) => {
    const gap = startOf(piece) - end;
    end = index === 0 ? startOf(piece) + sizeOf(piece) : Math.max(end, startOf(piece) + sizeOf(piece));
    return { index, gap };
  });
  const wide = gaps.filter(({ gap }) => gap > MIN_GAP * median(words.map(({ height }) => height)));
  return sortBy(wide, [({ gap }) => -gap]).map(({ index }) => [sorted.slice(0, index), sorted.slice(index)]);
}

/** A bill and the card's slip for it, or two copies, tell the same amount. */
const areOfOnePurchase = (one: ReceiptContent, other: ReceiptContent) =>
  [one.total, one.subtotal].some((cents) => cents !== undefined && [other.total, other.subtotal].includes(cents));

/** Each receipt that the words belong to. */
function parseReceipts(words: Words[], today: string): ReceiptContent[] {
  const read = (...parts: Words[][]) => parseReceipt(parts.map(joinLines).join('\n'), today);
  for (const isBeside of [true, false]) {
    for (const parts of partAtGaps(words, isBeside)) {
      if (parts.some((part) => read(part).total === undefined)) continue;
      const contents = parts.flatMap((part) => parseReceipts(part, today));
      const areApart = contents.every(
        (content, index) =>
          content.merchantName && !contents.slice(index + 1).some((other) => areOfOnePurchase(content, other)),
      );
      if (areApart) return contents;
      if (isBeside) return [read(...parts)];
    }
  }
  return [read(words)];
}

export const readPicture = async ({ picture, today }: PictureToRead) => parseReceipts(await readText(picture), today);
