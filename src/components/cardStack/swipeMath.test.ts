/*
 * Checks decisions on both sides, with a flick too short to count and a long drag thrown back.
 */
import { getSwipeDecision } from './swipeMath';

test.each([
  // distance, speed, decision
  [120, 0, 'right'],
  [-120, 0, 'left'],
  [80, 200, undefined],
  [-50, -1200, 'left'],
  [15, 3000, undefined],
  [150, -1200, undefined],
])('letting go at %d points and %d points a second decides %s', (distance, speed, decision) => {
  expect(getSwipeDecision(distance, speed)).toBe(decision);
});
