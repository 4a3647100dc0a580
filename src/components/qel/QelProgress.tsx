/*
 * Builds the progress bar and the meter from one factory, so that the two differ only in role,
 * name and default label. The root brings the value into range, collects the edges of its segments
 * and measures its own width, then passes all of it down through a context to the parts inside.
 * The width is 0 until the first layout, so the bar renders once with fallback numbers and again
 * when it has been measured.
 */
import { useState, type ComponentProps } from 'react';
import type { ColorName } from '@/theme/colors';
import { ProgressContext, progressVariants, type ProgressLook } from './progress/progressContext';
import { ANIMATION_DURATION_MS } from './progress/progressMath';
import { AxisLabel, AxisLabels, Delimiter, Fill, Segment, Tick, Track } from './progress/progressParts';
import { QelView } from './QelView';
import { flattenFragments, isPart } from './compound/slots';

/**
 * Becomes a percentage of the measured width: on a bar 300 points wide, 6 / 300 * 100 gives 2
 * percent. The result stops at 100 for a bar narrower than this, and is 1 while the width is still
 * unknown, which also avoids a division by zero.
 */
const MINIMUM_VISIBLE_POINTS = 6;

export type QelProgressProps = ComponentProps<typeof QelView> &
  Partial<ProgressLook> & {
    value?: number | null;
    min?: number;
    max?: number;
    color?: ColorName;
    trackBgColor?: ColorName;
    animated?: boolean;
    animationDelay?: number;
    /** Points between segments. */
    segmentGap?: number;
  };

/**
 * Each call declares a root component of its own, so the names and parts attached to one never
 * land on the other.
 */
function createProgressRoot(displayName: string, role: 'progressbar' | 'meter', defaultLabel: string) {
  function ProgressRoot({
    value: givenValue,
    min = 0,
    max = 100,
    color = 'content.brand',
    trackBgColor,
    size = 'md',
    variant = 'rounded',
    animated = true,
    animationDelay = 0,
    segmentGap = 2,
    accessibilityLabel = defaultLabel,
    className,
    style,
    onLayout,
    children,
    ...props
  }: QelProgressProps) {
    const [width, setWidth] = useState(0);
    // A missing value or NaN counts as the minimum, and anything else is held within the range:
    // with 0 to 100, 130 becomes 100 and -5 becomes 0.
    const value = givenValue == null || Number.isNaN(givenValue) ? min : Math.max(min, Math.min(givenValue, max));
    // Fragments are opened first so that segments inside them count too. Other children are left
    // out of this list but are still rendered.
    const segments = flattenFragments(children).filter((child) => isPart(child, Segment));
    // The set keeps an edge that two neighbors share from counting twice: segments 0 to 40 and 40
    // to 100 give 0, 40 and 100.
    const boundaries = [...new Set(segments.flatMap(({ props }) => [props.from, props.to]))];
    const slots = progressVariants({ size, variant });

    return (
      <ProgressContext
        value={{
          value,
          scale: { min, max, boundaries, gap: segmentGap, width },
          minimumVisiblePercent: width > 0 ? Math.min((MINIMUM_VISIBLE_POINTS / width) * 100, 100) : 1,
          color,
          trackBgColor,
          look: { size, variant },
          slots,
          motion: { animated, delay: animationDelay },
        }}
      >
        <QelView
          accessible
          role={role}
          aria-label={accessibilityLabel}
          // Phones take whole numbers only.
          aria-valuemin={Math.round(min)}
          aria-valuemax={Math.round(max)}
          aria-valuenow={Math.round(value)}
          className={slots.root({ className })}
          style={[{ gap: segmentGap }, style]}
          onLayout={(event) => {
            // The caller's `onLayout` was taken out of `props`, so the later spread can't replace
            // this handler; that is why it has to be called on by hand.
            setWidth(event.nativeEvent.layout.width);
            onLayout?.(event);
          }}
          {...props}
        >
          {children ?? (
            <Track>
              <Fill />
            </Track>
          )}
        </QelView>
      </ProgressContext>
    );
  }

  return Object.assign(ProgressRoot, {
    displayName,
    Root: ProgressRoot,
    Track,
    Fill,
    Tick,
    Delimiter,
    AxisLabels,
    AxisLabel,
    Segment,
    ANIMATION_DURATION_MS,
  });
}

/** A bar for how far a goal or a task has come. */
export const QelProgress = createProgressRoot('QelProgress', 'progressbar', 'Progress');

/** The same bar for a measure within a range, such as spending against a budget. */
export const QelMeter = createProgressRoot('QelMeter', 'meter', 'Level');
