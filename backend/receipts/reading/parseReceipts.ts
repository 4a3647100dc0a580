import { median, sortBy, uniqWith } from 'es-toolkit';
import { joinLines, type Words } from './joinLines.ts';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';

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
  return sortBy(wide, [({ gap }) => -gap]).map(({ index }) => [sorted.slice(0, index), sorted.slice(index)] as const);
}

/** A bill and the card's slip for it, or two copies, tell the same amount. */
const areOfOnePurchase = (one: ReceiptContent, other: ReceiptContent) =>
  [one.total, one.subtotal].some((cents) => cents !== undefined && [other.total, other.subtotal].includes(cents));

/** Reads each receipt that the words of a picture belong to. */
export function parseReceipts(words: Words[], today: string): ReceiptContent[] {
  const read = (...parts: Words[][]) => parseReceipt(parts.map(joinLines).join('\n'), today);
  for (const isBeside of [true, false]) {
    for (const [before, after] of partAtGaps(words, isBeside)) {
      const [one, other] = [read(before), read(after)];
      if (one.total === undefined || other.total === undefined) continue;
      // Decided before the parts are parted: tried with every gap of theirs, a long list of sums would never end.
      if (one.merchantName && other.merchantName && !areOfOnePurchase(one, other)) {
        return uniqWith(
          [before, after].flatMap((part) => parseReceipts(part, today)),
          areOfOnePurchase,
        );
      }
      if (isBeside) return [read(before, after)];
    }
  }
  return [read(words)];
}
