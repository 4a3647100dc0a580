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
}

/** By how many heights of letters two neighbours may stand apart, at first and for what is then still alone. */
const MAX_OFFSETS = [0.5, 0.7];

/** How far two pieces are apart, or infinitely where they can't be neighbours on a line. */
function measureGap(left: Words, right: Words, maxOffset: number) {
  const way = right.x - left.x;
  const height = Math.min(left.height, right.height);
  const gap = way - (left.width + right.width) / 2;
  // Crumpled paper bends its lines, and each piece tells how its own part runs.
  const offset = Math.abs(right.y - left.y - (way * (left.slope + right.slope)) / 2);
  return way <= 0 || gap < -height || offset > maxOffset * height ? Infinity : Math.max(0, gap) + 4 * offset;
}

/** Two blanks, where what stands side by side belongs to different columns. */
const findBlanks = ({ before, x, width, height }: Piece) =>
  before ? (x - before.x - (width + before.width) / 2 > height ? '  ' : ' ') : '';

/**
 * Puts words into lines, from the top to the bottom, with two blanks between columns. The nearest pieces find each other
 * first.
 */
export function joinLines(words: Words[]) {
  const pieces = words.map((piece): Piece => ({ ...piece }));
  for (const maxOffset of MAX_OFFSETS) {
    const [lefts, rights] = [pieces.filter(({ after }) => !after), pieces.filter(({ before }) => !before)];
    const pairs = lefts.flatMap((left) =>
      rights.flatMap((right) => {
        const distance = measureGap(left, right, maxOffset);
        return distance < Infinity ? { left, right, distance } : [];
      }),
    );
    for (const { left, right } of sortBy(pairs, ['distance'])) {
      if (!left.after && !right.before) [left.after, right.before] = [right, left];
    }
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
    .map((line) => line.map((piece) => findBlanks(piece) + piece.text).join(''))
    .join('\n');
}
