import type { Columns } from './columns.ts';
import type { Line } from './table.ts';

const WHOLE = 'Split ';
const PART = ', part ';
/** Some apps write the place of a part before its memo. */
const NOTED = /^split \((\d+)\/\d+\) ?/i;

/** "Split 3" for what was split, whose row has no amount of its own, and "Split 3, part 1" for what came of it. */
export const toSplitLabel = (split: number, part?: number) => `${WHOLE}${split}${part ? PART + part : ''}`;

/** The split that a label belongs to, and the place among its parts: 0 for the whole. */
export function readSplitLabel(label: string) {
  const [split = '', part] = label.split(PART);
  return { split, part: Number(part ?? 0) };
}

/** Whether an entry only says what was split, and the amounts are those of the parts that follow it. */
export const isWhole = ({ split }: { split: string }) => split.startsWith(WHOLE) && readSplitLabel(split).part === 0;

/** A memo without the place of a part that stood before it. */
export const toOwnNotes = (notes: string) => notes.replace(NOTED, '');

/**
 * Gives the lines of another app's file, one after the other, the labels that say which of them are parts of one split. Such files
 * write the parts' amounts into a column of their own, or each as a row.
 */
export function createSplitLabeller({ amount = -1, splitAmount = -1, notes = -1 }: Columns) {
  let [split, part] = [0, 0];
  const isPart = (cells: readonly string[] = []) =>
    !/[1-9]/.test(cells[amount] ?? '') && /[1-9]/.test(cells[splitAmount] ?? '');
  return ({ cells, below }: Line) => {
    if (isPart(cells) && split > 0) return toSplitLabel(split, ++part);
    const place = Number(NOTED.exec(cells[notes]?.trim() ?? '')?.[1] ?? 0);
    if (place > 1 && split > 0) return toSplitLabel(split, place);
    if (place !== 1 && !isPart(below)) return '';
    [split, part] = [split + 1, 0];
    return toSplitLabel(split, place);
  };
}
