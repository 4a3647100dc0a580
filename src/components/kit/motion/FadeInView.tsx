import { useMemo, useState, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from '@/platform/motion';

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

type Props = FadeProps & { easing?: CSSAnimationProperties['animationTimingFunction'] };

/**
 * Fades its content in, once, when it is first shown. No script is needed for that, as a busy device would leave the
 * content unseen until it came to run one.
 */
export function FadeInView({
  duration = 250,
  delay = 0,
  easing = 'ease-in-out',
  startOpacity = 0,
  endOpacity = 1,
  startScale = 1,
  startTranslateY = 0,
  style,
  children,
}: Props) {
  const isMotionReduced = useReducedMotion();
  const [timing] = useState({
    animationDuration: duration,
    animationDelay: delay,
    animationTimingFunction: easing,
    animationFillMode: 'backwards' as const,
  });
  const fade = useMemo(() => {
    const from = { opacity: startOpacity, transform: [{ scale: startScale }, { translateY: startTranslateY }] };
    return { ...timing, animationName: { from } };
  }, [timing, startOpacity, startScale, startTranslateY]);

  return <Animated.View style={[{ opacity: endOpacity }, !isMotionReduced && fade, style]}>{children}</Animated.View>;
}
