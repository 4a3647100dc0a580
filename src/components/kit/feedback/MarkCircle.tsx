/*
 * Centres the mark on a round background. Both colours are literal strings that fall back to the
 * theme's brand background and white content.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Mark } from './Mark';

export type MarkCircleProps = {
  color?: string;
  backgroundColor?: string;
  size?: number;
  padding?: number;
  style?: StyleProp<ViewStyle>;
};

export function MarkCircle({ color, backgroundColor, size = 56, padding = 14, style }: MarkCircleProps) {
  const { background, content } = useTheme().variables.color;
  // The padding is not a style but is taken off the mark's size on both sides: 56 - 2 * 14 = 28. A
  // padding of half the size leaves no mark.
  return (
    <View
      className="items-center justify-center rounded-round"
      style={[{ width: size, height: size, backgroundColor: backgroundColor ?? background.brand }, style]}
    >
      <Mark size={size - 2 * padding} color={color ?? content.white} />
    </View>
  );
}
