import { MAX_ROUNDING_CENTS } from '../../../common/rules/receipts.ts';
import { median, sortBy, uniqWith } from 'es-toolkit';
import { ALL_AGREE, rateFigures, SUMS_AGREE } from './agree.ts';
import { readAmounts } from './amounts.ts';
import { isStatement } from './isStatement.ts';
import { joinLines, type Words } from './joinLines.ts';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';
import { readLine } from './receiptLines.ts';

/** Between two receipts, in heights of letters. */
const MIN_GAP = 1.5;
/** By how many heights of letters some receipts print their amounts above or below the words. */
const SHIFTS = [0.6, -0.6];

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

const isAmount = ({ text }: Words) => readAmounts(text).length > 0 && !/\p{L}{2}/u.test(text);

/** Reads words as one receipt, in those lines whose figures agree most. The likeliest come first. */
function readOne(words: Words[], texts: string[], today: string) {
  const [best] = sortBy(
    texts.map((text) => parseReceipt(text, today)),
    [(content) => -rateFigures(content)],
  ) as [ReceiptContent];
  if (rateFigures(best) >= SUMS_AGREE) return best;
  const shifted = SHIFTS.map((shift) =>
    words.map((piece) => (isAmount(piece) ? { ...piece, y: piece.y + shift * piece.height } : piece)),
  ).map((moved) => parseReceipt(joinLines(moved), today));
  // A few amounts agree by chance, but hardly with a subtotal, or those that make as much as was found first.
  const least = best.isTotalGuessed ? 0 : (best.total ?? 0);
  return (
    shifted.find(
      (content) => rateFigures(content) === ALL_AGREE && (content.subtotal !== undefined || content.total! >= least),
    ) ?? best
  );
}

/** Of what two receipts make together, the most that taxes, fees and a tip add to it. */
const MAX_MORE = 0.5;

/** Whether two parts of a picture are a receipt each: of one, each part may have a heading and sums of its own. */
function areTwo(one: ReceiptContent, other: ReceiptContent, text: string) {
  const isReceipt = ({ merchantName, date, items }: ReceiptContent) => merchantName && (date ?? items.length > 0);
  if (!isReceipt(one) || !isReceipt(other) || areOfOnePurchase(one, other)) return false;
  const both = Math.abs(one.total!) + Math.abs(other.total!);
  const totals = text.split('\n').flatMap((line) => readLine(line).filter(({ kind }) => kind === 'total'));
  return !totals.some(({ amount }) => amount && amount.cents >= both && amount.cents <= both * (1 + MAX_MORE));
}

/** Where nothing parts two receipts, what stands below the first total has goods that make another one. */
function mayHideAnother(text: string, today: string) {
  const lines = text.split('\n');
  const end = lines.findIndex((line) => readLine(line).some(({ kind, amount }) => kind === 'total' && amount)) + 1;
  const [one, other] = [lines.slice(0, end), lines.slice(end)].map((part) => parseReceipt(part.join('\n'), today));
  return [one!, other!].every((part) => rateFigures(part) === ALL_AGREE) && areTwo(one!, other!, text);
}

/** Reads the receipts that the words of a picture belong to: one, unless a gap parts two. */
export function parseReceipts(words: Words[], today: string): ReceiptContent[] {
  const text = joinLines(words);
  if (isStatement(text)) return [{ items: [] }];
  const texts = [text];
  for (const isBeside of [true, false]) {
    for (const parts of partAtGaps(words, isBeside)) {
      const [one, other] = parts.map((part) => parseReceipt(joinLines(part), today)) as [
        ReceiptContent,
        ReceiptContent,
      ];
      if (rateFigures(one) === 0 || rateFigures(other) === 0) continue;
      // Decided before the parts are parted: tried with every gap of theirs, a long list of sums would never end.
      if (areTwo(one, other, text)) {
        return uniqWith(
          parts.flatMap((part) => parseReceipts(part, today)),
          areOfOnePurchase,
        );
      }
      // A bill beside the card's slip for it.
      if (isBeside) texts.unshift(parts.map(joinLines).join('\n'));
    }
  }
  return [{ ...readOne(words, texts, today), mayHideAnother: mayHideAnother(text, today) }];
}
