import { getSegmentPosition } from '../compound/segmentPosition';

export const ANIMATION_DURATION_MS = 600;

type Range = { min: number; max: number };

/** The value's place in the range, from 0 to 100. An empty range, or a value that is no number, gives 0. */
export function percentInRange(value: number, min: number, max: number): number {
  const share = max > min ? (value - min) / (max - min) : 0;
  return Number.isNaN(share) ? 0 : Math.min(Math.max(share, 0), 1) * 100;
}

/** Lifts a small share so that it still shows; nothing stays nothing. */
export function padPercentForMinimumVisibleWidth(percent: number, minimumVisiblePercent: number): number {
  return percent > 0 ? Math.max(percent, minimumVisiblePercent) : 0;
}

/** How much of a segment the value fills, in percent. */
export const computeSegmentFill = percentInRange;

export function inferSegmentPosition(from: number, to: number, min: number, max: number) {
  return getSegmentPosition(from <= min, to >= max);
}

/** A segment's turn in the one sweep that fills the bar from `min` to `value`, in milliseconds. */
export function getSegmentTiming(value: number, from: number, to: number, min: number) {
  const total = value - min;
  if (total <= 0) return { delay: 0, duration: ANIMATION_DURATION_MS };

  const start = Math.max(min, from);
  return {
    // A segment beyond the value has no turn to wait for: when the value falls, it empties at once.
    delay: start < value ? ((start - min) / total) * ANIMATION_DURATION_MS : 0,
    duration: (Math.max(0, Math.min(to, value) - start) / total) * ANIMATION_DURATION_MS,
  };
}

export type Scale = Range & {
  /** Every distinct end of the bar's segments. */
  boundaries: readonly number[];
  gap: number;
  /** Points; 0 until measured. */
  width: number;
};

/** Where a value lies along the bar, in percent, allowing for the gaps between segments. */
export function adjustPercentForGaps(value: number, { min, max, boundaries, gap, width }: Scale): number {
  const percent = percentInRange(value, min, max);
  if (width <= 0 || gap <= 0 || boundaries.length < 3) return percent;

  const inner = boundaries.filter((boundary) => boundary > min && boundary < max);
  const gapsPassed = inner.filter((boundary) => boundary < value).length + (inner.includes(value) ? 0.5 : 0);
  return (((percent / 100) * (width - inner.length * gap) + gapsPassed * gap) / width) * 100;
}
