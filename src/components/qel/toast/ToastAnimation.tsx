/*
 * Takes one toast card through its life with a single effect that runs once per phase: it fades
 * the card in and waits, then, when `isLeaving` flips, fades it out and reports the close. The
 * shared value `presence` drives opacity and vertical offset together.
 */
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from '@/platform/motion';
import { spacePx } from '@/theme/tokens';

const FADE_MS = 200;
const RISE = 16;

type ToastAnimationProps = {
  timeout: number;
  left: number;
  /** Its distance from the window's edge, to which it moves. */
  bottom: number;
  /** Called once, when the card has left. */
  onDidClose: () => void;
  children: ReactNode;
};

/** Brings a card in, keeps it for `timeout` milliseconds and takes it away. */
export function ToastAnimation({ timeout, left, bottom, onDidClose, children }: ToastAnimationProps) {
  const [isLeaving, setIsLeaving] = useState(false);
  const presence = useSharedValue(0);
  // Keeps the effect free of a dependency on the callback: a new function on each render would
  // otherwise restart the timer.
  const notifyClosed = useEffectEvent(onDidClose);

  useEffect(() => {
    presence.set(withTiming(isLeaving ? 0 : 1, { duration: FADE_MS }));
    // The wait counts from the start of the fade-in, so a `timeout` of 4000 reports the close
    // after about 4200 ms.
    const timer = isLeaving ? setTimeout(() => notifyClosed(), FADE_MS) : setTimeout(() => setIsLeaving(true), timeout);
    return () => clearTimeout(timer);
  }, [isLeaving, presence, timeout]);

  // At a presence of 0.25 the card is a quarter opaque and sits 12 below its resting place.
  const animatedStyle = useAnimatedStyle(() => ({
    opacity: presence.get(),
    transform: [{ translateY: (1 - presence.get()) * RISE }],
  }));

  return <Animated.View style={[styles.strip, MOVE, { left, bottom }, animatedStyle]}>{children}</Animated.View>;
}

/**
 * A change of `bottom` is animated by this transition, apart from the transform above, so a card
 * can rise and shift at the same time.
 */
const MOVE = { transitionProperty: 'bottom', transitionDuration: FADE_MS } as const;

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    right: spacePx.default,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
});
