/*
 * Moves one card through shared values that the pan gesture writes and the animated style reads. A
 * drag sets `x` directly; letting go either springs the card back or reports a direction through
 * `onSwiped`, and the flight out starts only when `leave` is called. From then on `isLeaving`
 * shuts out drags and a second flight, until `settle` is called after the flight has ended.
 */
import { useEffect, useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import type { PanGestureConfig } from 'react-native-gesture-handler';
import {
  clamp,
  Easing,
  useAnimatedStyle,
  useDerivedValue,
  useReducedMotion,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { cancelPress } from '@/platform/cancelPress';
import { getSwipeDecision, SWIPE_THRESHOLD } from './swipeMath';
import type { SwipeDirection } from './types';

const LEAVE_MS = 220;
const RISE_MS = 200;
const SETTLE = { duration: 350, dampingRatio: 0.8 };

/** How much of a card shows below the one in front, and how much narrower it is. */
const DEPTH_OFFSET = 10;
const DEPTH_SCALE = 0.05;
const POINTS_PER_DEGREE = 28;

type Options = {
  /** 0 for the top card. */
  position: number;
  /**
   * The side it flies in from when it mounts. Read for the first value of `x` only, so a later
   * change moves nothing.
   */
  entersFrom?: SwipeDirection;
  onSwiped: (direction: SwipeDirection) => void;
  onThresholdPassed: () => void;
};

/** The motion of one card. Each card has its own, so none jumps when the cards change places. */
export function useCardMotion({ position, entersFrom, onSwiped, onThresholdPassed }: Options) {
  const { width } = useWindowDimensions();
  const reducesMotion = useReducedMotion();
  const offscreen = (direction: SwipeDirection) => (direction === 'left' ? -1.2 : 1.2) * width;

  const x = useSharedValue(entersFrom ? offscreen(entersFrom) : 0);
  const depth = useSharedValue(position);
  const isLeaving = useSharedValue(false);
  const hasLeft = useRef(false);

  useEffect(() => x.set(withSpring(0, SETTLE)), [x]);
  // `depth` starts at the first position, so only a later change shows: from 1 to 0 the card rises
  // to the front.
  useEffect(() => depth.set(withTiming(position, { duration: RISE_MS })), [depth, position]);

  /** Flies out once, however often it is asked to. */
  function leave(direction: SwipeDirection, onGone: () => void) {
    if (isLeaving.get()) return;
    // Set before the flight starts, because the gesture callbacks check it and would otherwise
    // overwrite `x` under a moving finger.
    isLeaving.set(true);
    x.set(withTiming(offscreen(direction), { duration: LEAVE_MS, easing: Easing.in(Easing.quad) }));
    // A timer, and one that is never cleared: the decision stands even if the screen closes during the flight.
    setTimeout(
      () => {
        // Set before `onGone`, so that a `settle` called from there already counts as after the
        // flight.
        hasLeft.current = true;
        onGone();
      },
      reducesMotion ? 0 : LEAVE_MS,
    );
  }

  function settle() {
    // A card in flight is left alone. One that has left but is still mounted comes back to the
    // middle and can leave again.
    if (isLeaving.get() && !hasLeft.current) return;
    hasLeft.current = false;
    isLeaving.set(false);
    x.set(withSpring(0, SETTLE));
  }

  const pan: PanGestureConfig = {
    enabled: position === 0,
    activeOffsetX: [-12, 12],
    failOffsetY: [-24, 24],
    onActivate: () => {
      'worklet';
      scheduleOnRN(cancelPress);
    },
    onUpdate: ({ translationX }) => {
      'worklet';
      if (isLeaving.get()) return;
      // `x` still holds the previous drag distance here, so it must be read before it is set
      // below. Going from 105 to 112 passes the threshold; going on to 118 does not.
      const passes = Math.abs(x.get()) < SWIPE_THRESHOLD && Math.abs(translationX) >= SWIPE_THRESHOLD;
      if (passes) scheduleOnRN(onThresholdPassed);
      x.set(translationX);
    },
    onDeactivate: ({ translationX, velocityX, canceled }) => {
      'worklet';
      if (isLeaving.get()) return;
      const direction = canceled ? undefined : getSwipeDecision(translationX, velocityX);
      // With a decision `x` stays where the finger let go, and the flight starts from there once
      // `leave` is called.
      if (direction) scheduleOnRN(onSwiped, direction);
      else x.set(withSpring(0, SETTLE));
    },
  };

  // The shift comes before the rotation, so a tilted card still slides level. At depth 2 a card
  // sits 20 points lower at a scale of 0.9.
  const style = useAnimatedStyle(() => ({
    transform: [
      { translateX: x.get() },
      { translateY: depth.get() * DEPTH_OFFSET },
      { rotate: `${x.get() / POINTS_PER_DEGREE}deg` },
      { scale: 1 - depth.get() * DEPTH_SCALE },
    ],
  }));
  // Dragged to -55, the left progress is 0.5 and the right one stays 0.
  const swipeLeftProgress = useDerivedValue(() => clamp(-x.get() / SWIPE_THRESHOLD, 0, 1));
  const swipeRightProgress = useDerivedValue(() => clamp(x.get() / SWIPE_THRESHOLD, 0, 1));

  return { pan, style, swipeLeftProgress, swipeRightProgress, leave, settle };
}
