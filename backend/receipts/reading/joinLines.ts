import { sortBy, sumBy } from 'es-toolkit';
import type { Print } from './findPrint.ts';

export interface ReadPrint extends Print {
  text: string;
}

interface Piece extends ReadPrint {
  /** Its middle, seen along the direction of all lines. */
  along: number;
  across: number;
  /** How much its line rises or falls against the others. */
  slope: number;
  before?: Piece;
  after?: Piece;
  /** How far it is from the piece before it. */
  distance: number;
}

/** How far two pieces are apart that may be neighbours on a line, or nothing where they aren't. */
function measureGap(left: Piece, right: Piece) {
  const way = right.along - left.along;
  const height = Math.min(left.height, right.height);
  const gap = way - (left.width + right.width) / 2;
  if (way <= 0 || gap < -height) return undefined;
  // Crumpled paper bends its lines, and each piece tells how its own part runs.
  const slope = (left.slope + right.slope) / 2;
  const offset = Math.abs(right.across - left.across - way * slope);
  return offset > height / 2 ? undefined : Math.max(0, gap) + 4 * offset;
}

/** Puts pieces of print into lines, from the top to the bottom. All run in about the given direction. */
export function joinLines(prints: ReadPrint[], direction: number): ReadPrint[][] {
  const [cos, sin] = [Math.cos(direction), Math.sin(direction)];
  const pieces = prints.map((print): Piece => {
    const { x, y, angle } = print;
    const slope = Math.tan(angle - direction);
    return { ...print, along: x * cos + y * sin, across: y * cos - x * sin, slope, distance: Infinity };
  });
  for (const left of pieces) {
    let [nearest, least]: [Piece | undefined, number] = [undefined, Infinity];
    for (const right of pieces) {
      const distance = measureGap(left, right) ?? Infinity;
      if (distance < least) [nearest, least] = [right, distance];
    }
    if (!nearest || nearest.distance <= least) continue;
    if (nearest.before) nearest.before.after = undefined;
    Object.assign(nearest, { before: left, distance: least });
    left.after = nearest;
  }
  const lines = pieces
    .filter(({ before }) => !before)
    .map((first) => {
      const line: Piece[] = [];
      for (let piece: Piece | undefined = first; piece; piece = piece.after) line.push(piece);
      return line;
    });
  return sortBy(lines, [
    (line) => sumBy(line, ({ across, width }) => across * width) / sumBy(line, ({ width }) => width),
  ]);
}
