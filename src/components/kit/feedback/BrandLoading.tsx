import { useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { useTheme } from '@/theme/useTheme';
import { Mark } from './Mark';

const TURN_MS = 1400;
const RING = { cx: 20, cy: 20, r: 18.5, fill: 'none', strokeWidth: 2.5 };

type Props = { size?: number; style?: StyleProp<ViewStyle> };

/** The brand mark breathes while an arc circles it, without end. */
export function BrandLoading({ size = 40, style }: Props) {
  const { color } = useTheme();
  const turn = useSharedValue(0);

  useEffect(() => {
    turn.set(withRepeat(withTiming(1, { duration: TURN_MS, easing: Easing.linear }), -1));
    return () => cancelAnimation(turn);
  }, [turn]);

  const ringStyle = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.get() * 360}deg` }] }));
  const markStyle = useAnimatedStyle(() => ({
    transform: [{ scale: 1 - 0.12 * Math.sin(turn.get() * Math.PI) ** 2 }],
  }));

  return (
    <View
      role="progressbar"
      aria-label="Loading"
      className="items-center justify-center"
      style={[{ width: size, height: size }, style]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, ringStyle]}>
        <Svg width="100%" height="100%" viewBox="0 0 40 40">
          <Circle {...RING} stroke={color.orange4} />
          <Circle {...RING} stroke={color.orange9} strokeLinecap="round" strokeDasharray={[30, 120]} />
        </Svg>
      </Animated.View>
      <Animated.View style={markStyle}>
        <Mark size={size / 2} />
      </Animated.View>
    </View>
  );
}
