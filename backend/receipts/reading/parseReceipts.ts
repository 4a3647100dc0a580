import { MAX_ROUNDING_CENTS } from '../../../common/rules/receipts.ts';
import { median, sortBy, uniqWith } from 'es-toolkit';
import { ALL_AGREE, rateFigures } from './agree.ts';
import { joinLines, type Words } from './joinLines.ts';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';
import { readLine } from './receiptLines.ts';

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

/** A bill and the card's slip for it, or two copies, tell the same amount, which may be rounded on one of them. */
const areOfOnePurchase = (one: ReceiptContent, other: ReceiptContent) =>
  [one.total, one.subtotal].some((cents = NaN) =>
    [other.total, other.subtotal].some((same = NaN) => Math.abs(cents - same) <= MAX_ROUNDING_CENTS),
  );

/** Where nothing parts two receipts, what stands below the first total has goods that make another one. */
function mayHideAnother(text: string, today: string) {
  const lines = text.split('\n').map((line) => ({ line, read: readLine(line) }));
  const end = lines.findIndex(({ read }) => read.some(({ kind, amount }) => kind === 'total' && amount)) + 1;
  const [one, other] = [lines.slice(0, end), lines.slice(end)].map((part) =>
    parseReceipt(part.map(({ line }) => line).join('\n'), today),
  ) as [ReceiptContent, ReceiptContent];
  if ([one, other].some((part) => rateFigures(part) < ALL_AGREE) || areOfOnePurchase(one, other)) return false;
  // Some shops add up each counter before the whole.
  const sum = one.total! + other.total!;
  return !lines.some(({ read }) => read.some(({ amount }) => amount?.cents === sum));
}

/** Reads each receipt that the words of a picture belong to. */
export function parseReceipts(words: Words[], today: string): ReceiptContent[] {
  const toText = (...parts: Words[][]) => parts.map(joinLines).join('\n');
  const readOne = (text: string) => [{ ...parseReceipt(text, today), mayHideAnother: mayHideAnother(text, today) }];
  for (const isBeside of [true, false]) {
    for (const [before, after] of partAtGaps(words, isBeside)) {
      const [one, other] = [parseReceipt(toText(before), today), parseReceipt(toText(after), today)];
      if (one.total === undefined || other.total === undefined) continue;
      // Decided before the parts are parted: tried with every gap of theirs, a long list of sums would never end.
      if (one.merchantName && other.merchantName && !areOfOnePurchase(one, other)) {
        return uniqWith(
          [before, after].flatMap((part) => parseReceipts(part, today)),
          areOfOnePurchase,
        );
      }
      if (isBeside) return readOne(toText(before, after));
    }
  }
  return readOne(toText(words));
}
