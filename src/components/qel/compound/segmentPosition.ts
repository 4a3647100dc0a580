/** A piece's place in a strip of pieces; only the outer corners of a strip are rounded. */
export type SegmentPosition = 'first' | 'middle' | 'last' | 'only';

export function getSegmentPosition(isFirst: boolean, isLast: boolean): SegmentPosition {
  if (isFirst) return isLast ? 'only' : 'first';
  return isLast ? 'last' : 'middle';
}

/** The position of each of `count` pieces, by index. */
export function makeGetPosition(count: number) {
  return (index: number) => getSegmentPosition(index === 0, index === count - 1);
}
