import { sortBy, sumBy } from 'es-toolkit';

/** A piece of print that was read: one or more words of a line. All lines run from left to right, more or less. */
export interface Words {
  text: string;
  /** Its middle. */
  x: number;
  y: number;
  width: number;
  height: number;
  /** How far its line runs down on its way. */
  slope: number;
}

interface Piece extends Words {
  before?: Piece;
  after?: Piece;
  /** How far the piece before it is. */
  distance: number;
}

/** How far two pieces are apart, or infinitely where they can't be neighbours on a line. */
function measureGap(left: Words, right: Words) {
  const way = right.x - left.x;
  const height = Math.min(left.height, right.height);
  const gap = way - (left.width + right.width) / 2;
  // Crumpled paper bends its lines, and each piece tells how its own part runs.
  const offset = Math.abs(right.y - left.y - (way * (left.slope + right.slope)) / 2);
  return way <= 0 || gap < -height || offset > height / 2 ? Infinity : Math.max(0, gap) + 4 * offset;
}

/** Puts words into lines, from the top to the bottom. */
export function joinLines(words: Words[]) {
  const pieces = words.map((piece): Piece => ({ ...piece, distance: Infinity }));
  for (const left of pieces) {
    let [nearest, least]: [Piece | undefined, number] = [undefined, Infinity];
    for (const right of pieces) {
      const distance = measureGap(left, right);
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
  const findMiddle = (line: Piece[]) => sumBy(line, ({ y, width }) => y * width) / sumBy(line, ({ width }) => width);
  return sortBy(lines, [findMiddle])
    .map((line) => line.map(({ text }) => text).join('  '))
    .join('\n');
}
