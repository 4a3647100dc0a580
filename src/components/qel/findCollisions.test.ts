import { findCollisions } from './findCollisions';

// Each overlaps the next; the first and the third are 10 apart.
const spans = [0, 20, 40].map((start) => ({ start, end: start + 30 }));

test.each([
  // preserved, gap, hidden
  [0, 0, [1]],
  [1, 0, [0, 2]],
  [2, 12, [1, 0]],
  [0, -10, []],
])('preserving %d with a gap of %d hides %j', (preserved, gap, hidden) => {
  expect(findCollisions(spans, preserved, gap)).toEqual(hidden);
});
