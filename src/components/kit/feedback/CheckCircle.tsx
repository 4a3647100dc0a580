/*
 * Draws a check icon in the middle of a filled circle. The fill is a colour name that is resolved
 * against the current theme here, while the icon takes its colour name unresolved. Circle and icon
 * are sized separately, so a caller who enlarges one has to pass the other too.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { resolveColor, type ColorName } from '@/theme/colors';
import { Color } from '@/theme/styleHelpers';
import { useTheme } from '@/theme/useTheme';
import { Icon } from '../media/Icon';

export type CheckCircleProps = {
  size?: number;
  iconSize?: number;
  iconColor?: ColorName;
  backgroundColor?: ColorName;
  style?: StyleProp<ViewStyle>;
};

export function CheckCircle({
  size = 18,
  iconSize = 10,
  iconColor = 'content.white',
  backgroundColor = Color.green9,
  style,
}: CheckCircleProps) {
  const fill = resolveColor(backgroundColor, useTheme());
  return (
    <View
      className="items-center justify-center rounded-round"
      style={[{ width: size, height: size, backgroundColor: fill }, style]}
    >
      <Icon name="check" size={iconSize} color={iconColor} />
    </View>
  );
}
