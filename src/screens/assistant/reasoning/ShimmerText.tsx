/*
 * Fades a whole line of text back and forth between two theme colours, one second each way,
 * through a Reanimated CSS animation. With reduced motion the animation is left out and the text
 * rests in the first colour.
 */
import Animated, { useReducedMotion, type CSSAnimationProperties } from 'react-native-reanimated';
import { resolveColor } from '@/theme/colors';
import { MAX_FONT_SIZE_MULTIPLIER } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { SHIMMER_FONT, type ShimmerTextProps } from './shimmerTextProps';

/** Text that glimmers while something is under way. A phone fills no letter with a gradient, so all change together. */
export function ShimmerText({ children, colors: [from, to] = ['content.primary', 'content.brand'] }: ShimmerTextProps) {
  const theme = useTheme();
  const isStill = useReducedMotion();
  // Used twice: as the start of the animation and as the plain style, so the text has a colour
  // even when nothing moves.
  const color = resolveColor(from, theme);
  const glimmer = {
    animationName: { from: { color }, to: { color: resolveColor(to, theme) } },
    animationDuration: 1000,
    animationDirection: 'alternate',
    animationIterationCount: 'infinite',
  } satisfies CSSAnimationProperties;
  return (
    <Animated.Text
      maxFontSizeMultiplier={MAX_FONT_SIZE_MULTIPLIER}
      style={[SHIMMER_FONT, { color, flexShrink: 1 }, !isStill && glimmer]}
    >
      {children}
    </Animated.Text>
  );
}
