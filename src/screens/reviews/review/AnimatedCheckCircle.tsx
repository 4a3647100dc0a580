/*
 * Draws a ring and, over it, a disc whose opacity and scale both follow one shared value,
 * `progress`, from 0 for unchecked to 1 for checked. A change of `isChecked` runs an effect that
 * moves the value, and unchecking plays the same course backwards.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  interpolate,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { Icon } from '@/components/kit/media/Icon';
import { useTheme } from '@/theme/useTheme';

const SIZE = 20;
/**
 * Also the disc's negative inset: the ring is 14 wide inside its border, and 3 more on each side
 * bring the disc to the outer edge.
 */
const BORDER = 3;

interface Props {
  isChecked: boolean;
  durationMs?: number;
  delayMs?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** A ring that a disc with a check mark pops onto. */
export function AnimatedCheckCircle({ isChecked, durationMs = 300, delayMs = 0, color, style }: Props) {
  const theme = useTheme();
  const isStill = useReducedMotion();
  // Starts at the state it is given, so a circle that is checked from the beginning doesn't pop.
  const progress = useSharedValue(Number(isChecked));

  // An effect event reads the latest delay, duration and motion setting, yet a change in these
  // alone starts no animation. With reduced motion the value jumps at once, without the delay.
  const animate = useEffectEvent((toValue: number) =>
    progress.set(isStill ? toValue : withDelay(delayMs, withTiming(toValue, { duration: durationMs }))),
  );
  useEffect(() => void animate(Number(isChecked)), [isChecked]);

  // The disc swells to four times its size halfway, at half opacity, and settles at its own size;
  // at 0.25 the scale is 2.5.
  const discStyle = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ scale: interpolate(progress.get(), [0, 0.5, 1], [1, 4, 1]) }],
  }));

  return (
    <View
      style={[
        styles.ring,
        { borderColor: theme.variables.color.divider.tertiary, backgroundColor: theme.variables.color.background.page },
        style,
      ]}
    >
      <Animated.View style={[styles.disc, { backgroundColor: color ?? theme.color.green9 }, discStyle]}>
        <Icon name="check" size={14} color="content.white" />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE, borderRadius: SIZE, borderWidth: BORDER },
  disc: {
    position: 'absolute',
    inset: -BORDER,
    borderRadius: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
