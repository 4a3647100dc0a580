/*
 * Turns drags, mouse moves, arrow keys and screen reader actions into one stream of point indexes.
 * All of them end in `moveTo`, which rounds to a point, reports it and places the hairline. A
 * scrub begins with the first reported point and lasts until `end` clears it; the ref holds that
 * state, and the cursor is its copy for rendering.
 */
import { clamp } from 'es-toolkit';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { SidewaysDrag } from '@/platform/gestures';
import type { ScrubHandlers } from './types';

/**
 * The infinite steps are cut to the first or last point by the clamp in `moveTo`.
 */
const KEY_STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, Home: -Infinity, End: Infinity };
const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

type Props = ScrubHandlers & {
  pointCount: number;
  toIndex: (x: number) => number;
  toX: (index: number) => number | undefined;
};

/**
 * Lies over a chart and follows a sideways drag, or a mouse above it, with a hairline. Vertical drags are left to the
 * list around it.
 */
export function ScrubArea({ pointCount, toIndex, toX, describePoint, onScrub, onScrubStart, onScrubEnd }: Props) {
  const [cursor, setCursor] = useState<{ index: number; x?: number }>();
  // Several moves can arrive before the next render.
  const reportedIndex = useRef<number>(undefined);
  const lastIndex = pointCount - 1;
  const currentIndex = cursor?.index ?? lastIndex;

  function moveTo(position: number) {
    // A position that isn't a number becomes 0. Without points the upper limit is -1, so the next
    // line has to return before the index is used.
    const index = clamp(Math.round(position) || 0, 0, lastIndex);
    if (pointCount === 0 || index === reportedIndex.current) return;
    // The start is told once, before the first point.
    if (reportedIndex.current === undefined) onScrubStart?.();
    reportedIndex.current = index;
    setCursor({ index, x: toX(index) });
    onScrub(index);
  }
  // Without a scrub under way, steps count from the last point: with 30 points, the left arrow
  // goes to index 28.
  const moveBy = (step: number) => moveTo((reportedIndex.current ?? lastIndex) + step);

  const follow = useStableCallback(({ x }: { x: number }) => moveTo(toIndex(x)));
  const end = useStableCallback(() => {
    // A blur, a leaving mouse and a finished drag can follow one another, but the end is told
    // once.
    if (reportedIndex.current === undefined) return;
    reportedIndex.current = undefined;
    setCursor(undefined);
    onScrubEnd?.();
  });

  return (
    <SidewaysDrag startsAfter={4} givesUpAfter={12} onStart={follow} onMove={follow} onEnd={end}>
      <View
        accessible
        role="slider"
        tabIndex={0}
        aria-label="Point on the chart"
        aria-valuemin={1}
        aria-valuemax={pointCount}
        aria-valuenow={currentIndex + 1}
        aria-valuetext={pointCount > 0 ? describePoint(currentIndex) : undefined}
        accessibilityActions={ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => moveBy(nativeEvent.actionName === 'increment' ? 1 : -1)}
        onKeyDownCapture={(event) => {
          const step = KEY_STEPS[event.nativeEvent.key];
          // Other keys, such as Tab, keep their usual effect.
          if (!step) return;
          event.preventDefault();
          moveBy(step);
        }}
        onBlur={end}
        onPointerMove={({ nativeEvent: { pointerType, offsetX } }) => pointerType === 'mouse' && follow({ x: offsetX })}
        // With a button held down, this is a drag that goes on outside.
        onPointerLeave={({ nativeEvent: { buttons } }) => buttons === 0 && end()}
        style={StyleSheet.absoluteFill}
      >
        {cursor && (
          <View className="pointer-events-none absolute inset-y-0 w-px bg-chart-label" style={{ left: cursor.x }} />
        )}
      </View>
    </SidewaysDrag>
  );
}
