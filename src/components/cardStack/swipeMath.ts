import type { SwipeDirection } from './types';

/** How far a card is dragged, in points, before letting go is a decision. */
export const SWIPE_THRESHOLD = 110;

/** In points a second. A flick decides sooner, but not from a twitch. */
const FLICK_SPEED = 900;
const MIN_FLICK_DISTANCE = 40;

/** What letting go decides, if anything. */
export function getSwipeDecision(distance: number, speed: number): SwipeDirection | undefined {
  'worklet';
  const outwardSpeed = speed * Math.sign(distance);
  // Thrown back towards the middle: the person changed their mind.
  if (outwardSpeed <= -FLICK_SPEED) return undefined;
  const needed = outwardSpeed >= FLICK_SPEED ? MIN_FLICK_DISTANCE : SWIPE_THRESHOLD;
  if (Math.abs(distance) < needed) return undefined;
  return distance > 0 ? 'right' : 'left';
}
