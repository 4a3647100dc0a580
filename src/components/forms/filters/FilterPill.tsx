/*
 * Draws a small rounded pill with an optional element before its text and a cross after it. The
 * press belongs to the whole pill, and the cross is no button of its own.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';

type Props = {
  children?: ReactNode;
  onPress?: () => void;
  left?: ReactNode;
  /**
   * Hiding the cross also drops the "Remove" label, though the pill can still be pressed.
   */
  showXIcon?: boolean;
  titleStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
  backgroundStyle?: StyleProp<ViewStyle>;
};

export function FilterPill({ children, onPress, left, showXIcon = true, titleStyle, style, backgroundStyle }: Props) {
  // The label needs a text to name: "Groceries" gives "Remove Groceries", and an empty string
  // gives "Remove filter". Other children leave it undefined.
  const isRemovable = onPress && showXIcon && typeof children === 'string';
  return (
    <Touchable
      aria-label={isRemovable ? `Remove ${children || 'filter'}` : undefined}
      onPress={onPress}
      className="mr-2xs rounded-pill py-2xs"
      style={style}
    >
      <View
        className="flex-row items-center gap-xs rounded-pill bg-background-secondary px-xs py-2xs"
        style={backgroundStyle}
      >
        {left}
        <Text size="xsmall" lines={1} style={[{ maxWidth: 90 }, titleStyle]}>
          {children}
        </Text>
        {showXIcon && <Icon name="x" size={12} color="content.secondary" />}
      </View>
    </Touchable>
  );
}
