import type { StyleProp, ViewStyle } from 'react-native';
import type { ColorName } from '@/theme/colors';
import { Icon } from '../media/Icon';

export type CloseProps = { color?: ColorName; onPress: () => void; style?: StyleProp<ViewStyle> };

export function Close({ color, onPress, style }: CloseProps) {
  return (
    <Icon
      name="x"
      size={24}
      color={color}
      onPress={onPress}
      touchableProps={{ 'aria-label': 'Close', useMinimumArea: true, className: 'rounded-xs', style }}
    />
  );
}
