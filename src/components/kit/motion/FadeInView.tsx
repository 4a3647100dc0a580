import { useEffect, useState, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withTiming,
  type WithTimingConfig,
} from '@/platform/motion';

export type FadeProps = {
  duration?: number;
  delay?: number;
  startOpacity?: number;
  endOpacity?: number;
  startScale?: number;
  startTranslateY?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const DEFAULT_EASING = Easing.inOut(Easing.ease);

/** Fades its content in, once, when it is first shown. */
export function FadeInView({
  duration = 250,
  delay = 0,
  easing = DEFAULT_EASING,
  startOpacity = 0,
  endOpacity = 1,
  startScale = 1,
  startTranslateY = 0,
  style,
  children,
}: FadeProps & Pick<WithTimingConfig, 'easing'>) {
  const progress = useSharedValue(useReducedMotion() ? 1 : 0);
  const [timing] = useState({ duration, delay, easing });

  useEffect(() => {
    progress.set(withDelay(timing.delay, withTiming(1, { duration: timing.duration, easing: timing.easing })));
  }, [progress, timing]);

  const animatedStyle = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 1], [startOpacity, endOpacity]),
    transform: [
      { scale: interpolate(progress.get(), [0, 1], [startScale, 1]) },
      { translateY: interpolate(progress.get(), [0, 1], [startTranslateY, 0]) },
    ],
  }));

  return <Animated.View style={[animatedStyle, style]}>{children}</Animated.View>;
}
