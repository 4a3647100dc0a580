/*
 * Draws a decorative rising line with a marked point near its end, and can reveal it from left to
 * right. The room is measured first, because the paths and the sliding distances are computed from
 * its width and height. Two shared values then run the animation: one moves the window over the
 * line, the other fades in the area below it.
 */
import { useEffect, useId } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import { layOutLine } from '@/components/charts/lines/slideLine';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { MILESTONE_REVEAL_DELAY_MS, MILESTONE_REVEAL_DURATION_MS } from './milestoneLook';

/** A climb with a few setbacks. It is a drawing, and tells nothing of the household's figures. */
const CLIMB = [14, 19, 17, 29, 34, 30, 46, 55, 51, 70, 84, 92].map((y, x) => ({ x, y }));
/**
 * Wider than the figures, which run from 14 to 92, so the line stays off the top and bottom edges.
 */
const CLIMB_RANGE = { min: 0, max: 100 };
/**
 * Counted from zero: the eleventh of the twelve points, with the height 84.
 */
const MARKED_POINT = 10;

interface Props {
  /** Reveals itself from left to right. */
  animate?: boolean;
  color: string;
}

function Drawing({ animate, color, width, height }: Props & { width: number; height: number }) {
  const fillId = useId();
  // The hook stands on the left so that it runs on each render; after `!animate ||` it would be
  // skipped at times, which breaks the rules of hooks.
  const isStill = useReducedMotion() || !animate;
  // A still drawing starts at the end state, so it is complete at once and the effect has nothing
  // to do.
  const reveal = useSharedValue(isStill ? 1 : 0);
  const fill = useSharedValue(isStill ? 1 : 0);

  useEffect(() => {
    if (isStill) return;
    const duration = MILESTONE_REVEAL_DURATION_MS;
    reveal.set(withDelay(MILESTONE_REVEAL_DELAY_MS, withTiming(1, { duration })));
    // The fade takes the second half of the reveal, so both end together. Colour and size aren't
    // dependencies, and changing them doesn't start the animation again.
    fill.set(withDelay(MILESTONE_REVEAL_DELAY_MS + duration / 2, withTiming(1, { duration: duration / 2 })));
  }, [isStill, reveal, fill]);

  // A window slides in from the left while the drawing in it slides the other way, and so stands still.
  const windowStyle = useAnimatedStyle(() => ({ transform: [{ translateX: (reveal.get() - 1) * width }] }));
  // Must stay the exact opposite of the window's shift. At a width of 400 and a reveal of 0.25,
  // the window sits at -300 and the drawing at +300: the line stays in place and its left 100
  // show.
  const drawingStyle = useAnimatedStyle(() => ({ transform: [{ translateX: (1 - reveal.get()) * width }] }));
  const fillStyle = useAnimatedStyle(() => ({ opacity: fill.get() }));

  const { linePath, areaPath, places } = layOutLine(CLIMB, CLIMB_RANGE, width, height);
  const marked = places[MARKED_POINT];

  return (
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, styles.clipped, windowStyle]}>
      <Animated.View style={drawingStyle}>
        <Animated.View style={[StyleSheet.absoluteFill, fillStyle]}>
          <Svg width={width} height={height}>
            <Defs>
              <LinearGradient id={fillId} x1="0" y1="0" x2="0" y2="1">
                <Stop offset={0} stopColor={color} stopOpacity={0.4} />
                <Stop offset={1} stopColor={color} stopOpacity={0} />
              </LinearGradient>
            </Defs>
            <Path d={areaPath} fill={`url(#${fillId})`} />
          </Svg>
        </Animated.View>
        <Svg width={width} height={height}>
          <Path d={linePath} fill="none" stroke={color} strokeWidth={4} strokeLinecap="square" />
          <Circle cx={marked?.left} cy={marked?.top} r={18} fill={color} opacity={0.2} />
          <Circle cx={marked?.left} cy={marked?.top} r={8} fill={color} />
        </Svg>
      </Animated.View>
    </Animated.View>
  );
}

/** Fills the room that its column has left. */
export function MilestoneIllustration(props: Props) {
  // Nothing is drawn until a width above zero is known, so the reveal's delay counts from that
  // moment.
  return (
    <MeasureView style={[styles.room, styles.clipped]}>
      {(layout) => !!layout?.width && <Drawing {...props} width={layout.width} height={layout.height} />}
    </MeasureView>
  );
}

const styles = StyleSheet.create({ room: { flex: 1, minHeight: 100 }, clipped: { overflow: 'hidden' } });
