import { useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';

export type AnimatedHorizontalBarProps = {
  /** The share of the container's width, from 0 to 1. */
  barPercent: number;
  animationEnabled?: boolean;
  animationDurationMs?: number;
  animationDelayMs?: number;
  style?: StyleProp<ViewStyle>;
};

/** A bar that grows to its width when it appears, and moves to each new one. */
export function AnimatedHorizontalBar({
  barPercent,
  animationEnabled = true,
  animationDurationMs: duration = 600,
  animationDelayMs: delay,
  style,
}: AnimatedHorizontalBarProps) {
  const isAnimated = !useReducedMotion() && animationEnabled;
  // A share of an empty total is not a number.
  const toValue = barPercent || 0;
  const [share] = useState(() => new Animated.Value(isAnimated ? 0 : toValue));

  useEffect(() => {
    if (!isAnimated) return share.setValue(toValue);
    const growth = Animated.timing(share, {
      toValue,
      duration,
      delay,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: false,
    });
    growth.start();
    return () => growth.stop();
  }, [share, toValue, isAnimated, duration, delay]);

  const width = share.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'], extrapolate: 'clamp' });
  return <Animated.View style={[style, { width }]} />;
}
