/*
 * Fills its parent with a gradient from the theme's orange to its yellow; `style` comes last, so
 * it can override the fill.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';

export function CardStackBackgroundGradient({ style }: { style?: StyleProp<ViewStyle> }) {
  const { color } = useTheme();
  return <LinearGradient colors={[color.orange6, color.yellow6]} style={[StyleSheet.absoluteFill, style]} />;
}
