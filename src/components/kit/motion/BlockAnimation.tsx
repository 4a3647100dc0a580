/*
 * Fades a block in and can move or scale it on the way. Opacity and transforms all derive from one
 * progress value, so they finish together. A timer with the same delay as the animation turns
 * touches on when the fade begins.
 */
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
} from 'react-native-reanimated';

type Span = [from: number, to: number];

export type BlockTransform = { translateX: Span } | { translateY: Span } | { scale: Span };

interface Props {
  delayMs?: number;
  durationMs?: number;
  /** For example `[{ translateY: [50, 0] }]`. */
  animation?: readonly BlockTransform[];
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * One shared array keeps the default the same between renders, so the animated style isn't built
 * anew for it.
 */
const NO_TRANSFORMS: BlockTransform[] = [];

/**
 * Half way, `[50, 0]` gives 25.
 */
function transformAt(progress: number, transform: BlockTransform) {
  'worklet';
  if ('scale' in transform) return { scale: interpolate(progress, [0, 1], transform.scale) };
  if ('translateX' in transform) return { translateX: interpolate(progress, [0, 1], transform.translateX) };
  return { translateY: interpolate(progress, [0, 1], transform.translateY) };
}

/** Fades its children in, once; a new `key` starts it again. They take no touches while they can't be seen. */
export function BlockAnimation({ delayMs = 0, durationMs = 400, animation = NO_TRANSFORMS, style, children }: Props) {
  const isMotionReduced = useReducedMotion();
  const progress = useSharedValue(isMotionReduced ? 1 : 0);
  // Fixed at the first render: later changes to the delay or duration have no effect. With reduced
  // motion the delay goes too, as the block is visible from the start.
  const [timing] = useState({ delay: isMotionReduced ? 0 : delayMs, duration: durationMs });
  // Without a delay the block takes touches at once.
  const [isWaiting, setIsWaiting] = useState(timing.delay > 0);

  useEffect(() => {
    const { delay, duration } = timing;
    progress.set(withDelay(delay, withTiming(1, { duration, easing: Easing.out(Easing.cubic) })));
    const timer = setTimeout(() => setIsWaiting(false), delay);
    return () => clearTimeout(timer);
  }, [progress, timing]);

  const animatedStyle = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: animation.map((transform) => transformAt(progress.get(), transform)),
  }));

  return (
    <Animated.View style={[style, animatedStyle, { pointerEvents: isWaiting ? 'none' : 'auto' }]}>
      {children}
    </Animated.View>
  );
}
