import { StyleSheet, Text, type TextStyle } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { SHIMMER_FONT, type ShimmerTextProps } from './shimmerTextProps';

/** Text with a light that wanders through it while something is under way. */
export function ShimmerText({ children, colors: [from, to] = ['content.primary', 'content.brand'] }: ShimmerTextProps) {
  const theme = useTheme();
  const isStill = useReducedMotion();
  const [ink, light] = [resolveColor(from, theme), resolveColor(to, theme)];
  const gradient = { backgroundImage: `linear-gradient(90deg, ${ink}, ${light}, ${ink})` } as TextStyle;
  return <Text style={[SHIMMER_FONT, isStill ? { color: ink } : [styles.shimmer, gradient]]}>{children}</Text>;
}

// Only browsers know these styles, so React Native's types don't list them.
const styles = StyleSheet.create({
  shimmer: {
    flexShrink: 1,
    color: 'transparent',
    backgroundClip: 'text',
    backgroundSize: '200% 100%',
    animationKeyframes: { from: { backgroundPosition: '200% 0' }, to: { backgroundPosition: '0% 0' } },
    animationDuration: '2s',
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  } as TextStyle,
});
