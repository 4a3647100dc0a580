/*
 * Draws a progress ring as one SVG circle whose single dash is shifted to show more or less of it.
 * The shared value is read inside the animated props, so progress moves the arc without new React
 * props. The whole drawing is hidden from accessibility, so the caller has to tell the progress in
 * another way.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { clamp, useAnimatedProps, type SharedValue } from '@/platform/motion';
import Svg, { Circle } from 'react-native-svg';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

type Props = {
  /** From 0 to 1. */
  progress: SharedValue<number>;
  radius: number;
  strokeWidth: number;
  color: string;
  style?: StyleProp<ViewStyle>;
};

/** A ring that fills clockwise from the top. */
export function CircularProgress({ progress, radius, strokeWidth, color, style }: Props) {
  // A stroke is centred on its path, so half of its width comes off to keep it within the box:
  // radius 20 and strokeWidth 4 give 18, with the outer edge at 20.
  const innerRadius = radius - strokeWidth / 2;
  const circumference = 2 * Math.PI * innerRadius;
  // The dash is as long as the ring, and the offset hides its end: at 0.25 three quarters are
  // hidden, and 1.2 counts as 1.
  const arcProps = useAnimatedProps(() => ({
    strokeDashoffset: circumference * (1 - clamp(progress.get(), 0, 1)),
    // The round end of an empty arc would show as a dot.
    strokeOpacity: progress.get() > 0 ? 1 : 0,
  }));

  return (
    <View aria-hidden style={[{ width: radius * 2, height: radius * 2 }, style]}>
      <View className="size-full -rotate-90">
        <Svg width="100%" height="100%">
          <AnimatedCircle
            cx={radius}
            cy={radius}
            r={innerRadius}
            fill="none"
            stroke={color}
            strokeWidth={strokeWidth}
            strokeLinecap="round"
            strokeDasharray={[circumference, circumference]}
            animatedProps={arcProps}
          />
        </Svg>
      </View>
    </View>
  );
}
