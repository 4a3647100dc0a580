/*
 * Holds what the parts of a bar share: the class slots, the context they read and the two hooks
 * that animate a percentage. A provider puts value, scale, look and motion into the context, and a
 * segment provides its own narrowed version to its children. Parts turn value and scale into a
 * percentage and hand it, with the motion, to a hook that keeps it in a shared value. Animated
 * styles read that shared value, so a frame needs no React render.
 */
import { useEffect } from 'react';
import type { EasingFunction } from 'react-native-reanimated';
import { Easing, useAnimatedStyle, useSharedValue, withDelay, withTiming } from '@/platform/motion';
import { tv } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { createPartContext } from '../compound/createPartContext';
import { ANIMATION_DURATION_MS, type Scale } from './progressMath';

/**
 * Only a rounded bar looks at `position`: the first segment rounds its left end, the last its
 * right, a middle one neither, so neighbours read as one bar.
 */
export const progressVariants = tv({
  slots: {
    root: 'flex-row items-center',
    track: 'flex-1 overflow-hidden bg-progress-background',
    // Left to its content, a phone would give each segment the whole bar.
    segment: 'basis-0 flex-row',
    tick: 'w-0.5 rounded-full bg-content-primary',
    delimiter: 'absolute h-full w-0.5 bg-background-primary',
    axisLabels: 'absolute inset-x-0 top-full mt-2xs',
  },
  variants: {
    size: {
      xs: { track: 'h-0.5', tick: 'h-2' },
      sm: { track: 'h-1', tick: 'h-2.5' },
      md: { track: 'h-2', tick: 'h-3.5' },
      lg: { track: 'h-3', tick: 'h-4.5' },
      xl: { track: 'h-3.5', tick: 'h-5' },
    },
    variant: { rounded: {}, squared: { track: 'rounded-[2px]' } },
    position: { first: {}, middle: {}, last: {}, only: {} },
  },
  compoundVariants: [
    { variant: 'rounded', position: 'only', class: { track: 'rounded-full' } },
    { variant: 'rounded', position: 'first', class: { track: 'rounded-l-full' } },
    { variant: 'rounded', position: 'last', class: { track: 'rounded-r-full' } },
  ],
  defaultVariants: { size: 'md', variant: 'rounded', position: 'only' },
});

export type ProgressLook = { size: 'xs' | 'sm' | 'md' | 'lg' | 'xl'; variant: 'rounded' | 'squared' };

export type Motion = { animated: boolean; delay?: number; duration?: number; easing?: EasingFunction };

export const [ProgressContext, useProgress] = createPartContext<{
  /** Within the scale's range. */
  value: number;
  scale: Scale;
  /**
   * Lowest percentage at which a fill above 0 is drawn; a segment sets it to 0 for its children.
   */
  minimumVisiblePercent: number;
  color: ColorName;
  trackBgColor?: ColorName;
  look: ProgressLook;
  slots: ReturnType<typeof progressVariants>;
  motion: Motion;
}>('Progress parts must be used inside <QelProgress> or <QelMeter>');

const STANDARD_EASING = Easing.out(Easing.cubic);

/** A value on the UI thread that runs from 0 to `percent`, and from there to each later one. */
export function useAnimatedPercent(
  percent: number,
  { animated, delay = 0, duration = ANIMATION_DURATION_MS, easing = STANDARD_EASING }: Motion,
) {
  const current = useSharedValue(animated ? 0 : percent);

  // `easing` is a dependency, so a function created anew on each render would restart the run each
  // time; pass a stable one.
  useEffect(() => {
    current.set(animated ? withDelay(delay, withTiming(percent, { duration, easing })) : percent);
  }, [current, percent, animated, delay, duration, easing]);

  return current;
}

/** Scales an element to `percent` of its width, which needs no layout pass per frame. */
export function useFillAnimationStyle(percent: number, motion: Motion) {
  // Clamped because a scale above 1 would draw past the track and one below 0 would mirror the
  // fill: 130 becomes 100, a scaleX of 1.
  const current = useAnimatedPercent(Math.min(Math.max(percent, 0), 100), motion);
  return useAnimatedStyle(() => ({ transform: [{ scaleX: current.get() / 100 }] }));
}
