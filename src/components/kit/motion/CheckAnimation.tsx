/*
 * Plays a success sign of three layers: halo, disc and check mark. A single eased progress from 0
 * to 1 drives them, and each layer takes its own stretch of it, which is what sets their order.
 */
import { useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  useAnimatedProps,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import { useTheme } from '@/theme/useTheme';

const AnimatedPath = Animated.createAnimatedComponent(Path);

const DURATION_MS = 900;
const CHECK_PATH = 'M35 51l10.5 10.5L66 40';
/**
 * Just over the length of the path: its strokes measure about 14.8 and 29.7, together 44.6. A
 * smaller number would leave the end of the mark undrawn.
 */
const CHECK_LENGTH = 45;

type Props = { size?: number; style?: StyleProp<ViewStyle> };

/** A disc pops up inside a halo and a check mark draws itself on it, once. */
export function CheckAnimation({ size = 40, style }: Props) {
  const { color, variables } = useTheme();
  // With reduced motion it starts at 1, so the finished sign shows at once and the animation has
  // nothing to change.
  const progress = useSharedValue(useReducedMotion() ? 1 : 0);

  useEffect(() => {
    progress.set(withTiming(1, { duration: DURATION_MS, easing: Easing.out(Easing.quad) }));
  }, [progress]);

  const haloStyle = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(progress.get(), [0.2, 1], [0, 1], 'clamp') }],
  }));
  // The disc overshoots to 0.8 and settles at 0.72, which leaves the halo visible as a ring around
  // it.
  const discStyle = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(progress.get(), [0, 0.5, 0.7], [0, 0.8, 0.72], 'clamp') }],
  }));
  // An offset of the full length hides the dash and 0 shows all of it; at a progress of 0.75 half
  // of the mark is drawn.
  const checkProps = useAnimatedProps(() => ({
    strokeDashoffset: interpolate(progress.get(), [0.55, 0.95], [CHECK_LENGTH, 0], 'clamp'),
    // The round cap would show as a dot before the stroke begins.
    opacity: progress.get() > 0.55 ? 1 : 0,
  }));

  return (
    <View aria-hidden style={[{ width: size, height: size }, style]}>
      <Animated.View style={[styles.circle, { backgroundColor: variables.color.background.success }, haloStyle]} />
      <Animated.View style={[styles.circle, { backgroundColor: color.green9 }, discStyle]} />
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%" viewBox="0 0 100 100">
          <AnimatedPath
            d={CHECK_PATH}
            fill="none"
            stroke={variables.color.content.white}
            strokeWidth={6.5}
            strokeLinecap="round"
            strokeLinejoin="round"
            strokeDasharray={[CHECK_LENGTH, CHECK_LENGTH]}
            animatedProps={checkProps}
          />
        </Svg>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ circle: { position: 'absolute', inset: 0, borderRadius: 9999 } });
