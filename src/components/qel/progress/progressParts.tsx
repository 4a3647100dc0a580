/*
 * Draws the parts of a progress bar: track, fills, ticks, delimiters, axis labels and segments.
 * Each part reads the bar from context, turns a value into a percentage of the width and places or
 * scales itself by that. A segment provides the context again with its own fill, a scale of 0 to
 * 100 and its turn in the sweep, so the same Track and Fill work inside it unchanged.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from '@/platform/motion';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { QelCollisionManager, type QelCollisionManagerProps } from '../QelCollisionManager';
import { QelView } from '../QelView';
import {
  ProgressContext,
  progressVariants,
  useAnimatedPercent,
  useFillAnimationStyle,
  useProgress,
} from './progressContext';
import {
  adjustPercentForGaps,
  computeSegmentFill,
  getSegmentTiming,
  inferSegmentPosition,
  padPercentForMinimumVisibleWidth,
  percentInRange,
  type Scale,
} from './progressMath';

/**
 * Inside a segment, values are already percentages of that segment. With no gap and no boundaries,
 * `adjustPercentForGaps` returns the plain percentage.
 */
const SEGMENT_SCALE: Scale = { min: 0, max: 100, boundaries: [], gap: 0, width: 0 };

type BoxProps = { children?: ReactNode; className?: string; style?: StyleProp<ViewStyle> };
/** Without `value`, a part stands at the bar's own. */
type MarkProps = { value?: number; className?: string };

export function Track({ className, style, children }: BoxProps) {
  const { slots, trackBgColor } = useProgress();
  // Hooks can't be conditional, so a colour is looked up even without an override. It is applied
  // only when `trackBgColor` is set; otherwise the slot's class colours the track.
  const backgroundColor = useCSSColorVariable(trackBgColor ?? 'progress.background');
  return (
    <QelView className={slots.track({ className })} style={[trackBgColor && { backgroundColor }, style]}>
      {children}
    </QelView>
  );
}

/** Fills are drawn in order: one listed earlier lies behind. */
export function Fill({ value, color, className }: MarkProps & { color?: ColorName }) {
  const { scale, minimumVisiblePercent, motion, ...bar } = useProgress();
  const backgroundColor = useCSSColorVariable(color ?? bar.color);
  // Clamped first, then padded: on a scale of 0 to 200 with a minimum of 2, a value of 1 is 0.5
  // percent and is drawn as 2, while 0 stays 0.
  const percent = padPercentForMinimumVisibleWidth(
    percentInRange(value ?? bar.value, scale.min, scale.max),
    minimumVisiblePercent,
  );
  const scaleStyle = useFillAnimationStyle(percent, motion);
  const classes = cn('absolute h-full', className);

  // The animated fill has the full width and is scaled from its left edge; with the default origin
  // it would grow from its middle. Without animation a real width does the job.
  return motion.animated ? (
    <Animated.View
      className={classes}
      style={[{ width: '100%', transformOrigin: 'left', backgroundColor }, scaleStyle]}
    />
  ) : (
    <QelView className={classes} style={{ width: `${percent}%`, backgroundColor }} />
  );
}

export function Tick({ value, className, children }: MarkProps & { children?: ReactNode }) {
  const { scale, slots, ...bar } = useProgress();
  // `left` marks the tick's centre, so the box moves back by half its own width and height.
  return (
    <QelView
      className="absolute top-1/2 -translate-1/2"
      style={{ left: `${adjustPercentForGaps(value ?? bar.value, scale)}%` }}
    >
      {children ?? <QelView className={slots.tick({ className })} />}
    </QelView>
  );
}

/** A cut through the track. An empty or a full bar has none. */
export function Delimiter({ value, className }: MarkProps) {
  const { scale, slots, motion, ...bar } = useProgress();
  // The hooks come before the early return, so that their order stays the same when the bar
  // becomes empty or full.
  const point = useAnimatedPercent(adjustPercentForGaps(value ?? bar.value, scale), motion);
  const position = useAnimatedStyle(() => ({ left: `${point.get()}%` }));

  // The bar's value decides, not the delimiter's own: a cut at 50 disappears too once the bar is
  // full.
  if (bar.value <= scale.min || bar.value >= scale.max) return null;
  return <Animated.View className={slots.delimiter({ className })} style={position} />;
}

export function AxisLabels({ preserve = 'last', className, ...props }: QelCollisionManagerProps) {
  return (
    <QelCollisionManager preserve={preserve} className={useProgress().slots.axisLabels({ className })} {...props} />
  );
}

export function AxisLabel({
  value,
  align = 'start',
  className,
  style,
  children,
}: BoxProps & { value: number; align?: 'start' | 'end' }) {
  const { scale } = useProgress();
  // The share of its own width by which a label moves left: 0 begins at the point, 0.5 is centred
  // on it, 1 ends there. A label at the minimum begins at the bar's edge instead of hanging half
  // outside.
  const shift = align === 'end' ? 1 : value <= scale.min ? 0 : 0.5;

  return (
    <QelCollisionManager.Item
      xOffsetFraction={shift}
      className={cn('absolute', className)}
      style={[
        { left: `${adjustPercentForGaps(value, scale)}%`, transform: [{ translateX: `${-shift * 100}%` }] },
        style,
      ]}
    >
      {children}
    </QelCollisionManager.Item>
  );
}

export function Segment({ from, to, className, style, children }: BoxProps & { from: number; to: number }) {
  const bar = useProgress();
  const { min, max } = bar.scale;
  // With the bar at 720, a segment from 580 to 670 is 100 percent full, one from 670 to 740 about
  // 71, and one from 740 on is empty.
  const fill = computeSegmentFill(bar.value, from, to);
  const { delay, duration } = getSegmentTiming(bar.value, from, to, min);
  // Built from the look rather than taken from the bar's slots, because the rounding depends on
  // where this segment lies.
  const slots = progressVariants({ ...bar.look, position: inferSegmentPosition(from, to, min, max) });
  // The bar's delay is added to the segment's turn, but its duration and easing are not carried
  // over: the sweep sets its own length. An undefined easing falls back to the standard one in
  // `useAnimatedPercent`.
  const motion = {
    animated: bar.motion.animated,
    delay: (bar.motion.delay ?? 0) + delay,
    duration,
    // Full segments fill at one speed; only the one that holds the value eases out.
    easing: fill >= 100 ? Easing.linear : undefined,
  };

  // With a basis of 0, `flexGrow` shares out the width by range: a segment from 300 to 580 gets
  // 280 parts, one from 580 to 670 gets 90.
  return (
    <ProgressContext value={{ ...bar, value: fill, scale: SEGMENT_SCALE, minimumVisiblePercent: 0, slots, motion }}>
      <QelView className={slots.segment({ className })} style={[{ flexGrow: to - from }, style]}>
        {children ?? (
          <Track>
            <Fill />
          </Track>
        )}
      </QelView>
    </ProgressContext>
  );
}
