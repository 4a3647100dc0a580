/*
 * Draws a row of dots that move up and down one after another, with one keyframe animation for
 * each dot. All of them share one period, so the dots keep their distance in every round. With
 * reduced motion they stand still.
 */
import { View } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from 'react-native-reanimated';
import { useTheme } from '@/theme/useTheme';

interface Props {
  colors?: readonly string[];
  circleSize?: number;
  bounceHeight?: number;
  /** Of one dot's movement, in milliseconds. */
  duration?: number;
  /** By how much each dot starts after the one before. */
  stepDelay?: number;
}

/** A wave through a row of dots, again and again. */
export function CirclesLoadingIndicator({
  colors,
  circleSize = 14,
  bounceHeight = 10,
  duration = 800,
  stepDelay = 100,
}: Props) {
  const { color } = useTheme();
  const isStill = useReducedMotion();
  const dots = colors ?? [color.green9, color.red9, color.blue9];
  // Lasts until the dot that starts last is done: 800 + 2 * 100 = 1000 ms for three dots.
  const period = duration + (dots.length - 1) * stepDelay;

  const moveBy = (offset: number) => ({ transform: [{ translateY: offset * bounceHeight }] });
  const getWave = (index: number): CSSAnimationProperties => {
    // Turns a share of the dot's own movement into a place in the whole period: the second of
    // three dots moves from 10% to 90% and is highest at 30%. Outside that span it rests at 0.
    const at = (share: number) => `${((index * stepDelay + share * duration) / period) * 100}%` as const;
    return {
      animationName: {
        '0%': moveBy(0),
        [at(0)]: moveBy(0),
        [at(0.25)]: moveBy(-1),
        [at(0.5)]: moveBy(0),
        [at(0.75)]: moveBy(1),
        [at(1)]: moveBy(0),
        '100%': moveBy(0),
      },
      animationDuration: period,
      animationIterationCount: 'infinite',
    };
  };

  return (
    <View role="progressbar" aria-label="Loading" className="flex-row">
      {dots.map((backgroundColor, index) => (
        <Animated.View
          key={index}
          style={[
            { width: circleSize, height: circleSize, borderRadius: circleSize, marginHorizontal: circleSize / 2 },
            { backgroundColor },
            !isStill && getWave(index),
          ]}
        />
      ))}
    </View>
  );
}
