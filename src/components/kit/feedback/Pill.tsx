/*
 * Draws a short label with an optional icon on a rounded fill. One render function makes the look
 * for both forms: a plain view, or a Pressable as soon as there is a press or long-press handler.
 * The Pressable passes its pressed state to that function, which adds an inner shadow while it is
 * held.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { InsetShadow } from '../layout/InsetShadow';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

type Props = {
  children?: ReactNode;
  backgroundColor?: ColorName;
  textColor?: ColorName;
  icon?: IconName;
  /**
   * Sets the icon's size and the line height as well: 16 gives a line of 24.
   */
  fontSize?: number;
  /**
   * Changes the padding only, so a smaller pill needs a smaller font size passed along with it.
   */
  size?: 'xsmall' | 'small' | 'medium';
  onPress?: () => void;
  onLongPress?: () => void;
  /**
   * Goes to the outer element, for placing the pill; backgroundStyle goes to the filled one inside
   * and can override its fill and padding.
   */
  style?: StyleProp<ViewStyle>;
  backgroundStyle?: StyleProp<ViewStyle>;
  /** Of a pressable one, whose text doesn't say enough by itself. */
  'aria-label'?: string;
};

export function Pill({
  children,
  backgroundColor = 'background.page',
  textColor = 'content.secondary',
  icon,
  fontSize = 16,
  size = 'medium',
  onPress,
  onLongPress,
  style,
  backgroundStyle,
  'aria-label': label,
}: Props) {
  const fill = resolveColor(backgroundColor, useTheme());

  // Has the signature that Pressable expects of a child function, so it can be passed as it is.
  // The text is kept to one line and may shrink, which lets a long label give way in a narrow row
  // without pushing the icon out.
  const renderPill = ({ pressed }: { pressed: boolean }) => (
    <View
      className="flex-row items-center gap-xs overflow-hidden rounded-pill"
      style={[styles[size], { backgroundColor: fill }, backgroundStyle]}
    >
      {pressed && <InsetShadow />}
      {icon && <Icon name={icon} size={fontSize} color={textColor} />}
      <Text
        lines={1}
        fontStyle="medium"
        color={textColor}
        style={{ flexShrink: 1, fontSize, lineHeight: fontSize * 1.5 }}
      >
        {children}
      </Text>
    </View>
  );

  // A mere label must not be announced as a disabled button, nor swallow the press of the row it sits in.
  if (!onPress && !onLongPress) return <View style={style}>{renderPill({ pressed: false })}</View>;
  // The role is fixed to a button even when only a long press is handled.
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[styles.pressable, style]}
    >
      {renderPill}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressable: { borderRadius: 500 },
  xsmall: { paddingVertical: 2, paddingHorizontal: 8 },
  small: { paddingVertical: 4, paddingHorizontal: 9 },
  medium: { paddingVertical: 6, paddingHorizontal: 16 },
});
