/*
 * Draws an icon in a theme colour, and wraps it in a button when there is something to press.
 * `name` selects the drawing and also supplies the button's fallback label.
 */
import { startCase } from 'es-toolkit';
import { IconElement, type IconElementProps } from '@/components/icons/IconElement';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { Touchable, type TouchableProps } from '../buttons/Touchable';

export { iconExists as quorvanIconExists, type IconName } from '@/components/icons/drawings';

export type IconProps = Omit<IconElementProps, 'color'> & {
  color?: ColorName;
  onPress?: () => void;
  /** For the pressable around the icon; give it an `aria-label` that says what a press does. */
  touchableProps?: TouchableProps;
};

/** The older kit's icon. */
export function Icon({
  name,
  size,
  color = 'content.primary',
  style,
  className,
  testID,
  onPress,
  touchableProps,
}: IconProps) {
  // The hook runs before the early return, so it is called on every render whether or not the icon
  // can be pressed.
  const ink = resolveColor(color, useTheme());
  const glyph = <IconElement name={name} size={size} color={ink} style={style} className={className} testID={testID} />;
  if (!onPress) return glyph;
  // Without a label, `trash-2` is read as "Trash 2". `touchableProps` is spread last, so an
  // `aria-label` or `onPress` in it wins. `style`, `className` and `testID` stay on the drawing
  // inside.
  return (
    <Touchable aria-label={touchableProps?.accessibilityLabel ?? startCase(name)} onPress={onPress} {...touchableProps}>
      {glyph}
    </Touchable>
  );
}
