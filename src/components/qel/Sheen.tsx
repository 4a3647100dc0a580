/*
 * Draws a gradient band, strongest in the middle, that runs from left to right across its parent
 * without end, or nothing at all under reduced motion.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from '@/platform/motion';
import { transparentize } from '@/theme/colors';

/**
 * Percentages refer to the band's own width, which equals the parent's, so it starts just outside
 * the left edge and ends just outside the right one.
 */
const SWEEP = {
  animationName: { from: { transform: [{ translateX: '-100%' }] }, to: { transform: [{ translateX: '100%' }] } },
  animationDuration: 1000,
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
} satisfies CSSAnimationProperties;

const LEFT = { x: 0, y: 0.5 };
const RIGHT = { x: 1, y: 0.5 };

/** The band of light that sweeps over a skeleton. Its parent clips it. */
export function Sheen({ color }: { color: string }) {
  if (useReducedMotion()) return null;

  const clear = transparentize(color, 1);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { pointerEvents: 'none' }, SWEEP]}>
      <LinearGradient colors={[clear, color, clear]} start={LEFT} end={RIGHT} style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}
