import type { PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { type CSSAnimationProperties } from '@/platform/motion';

// Turns under reduced motion too: a loader that stands still says that the app has hung.
const TURN = {
  animationName: { from: { transform: [{ rotate: '0deg' }] }, to: { transform: [{ rotate: '360deg' }] } },
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
} satisfies CSSAnimationProperties;

export type RotateViewProps = PropsWithChildren<{
  /** Milliseconds for one turn. */
  duration?: number;
  enabled?: boolean;
  style?: StyleProp<ViewStyle>;
}>;

export function RotateView({ duration = 1200, enabled = true, style, children }: RotateViewProps) {
  return <Animated.View style={[style, enabled && { ...TURN, animationDuration: duration }]}>{children}</Animated.View>;
}
