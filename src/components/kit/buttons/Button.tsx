import { startCase } from 'es-toolkit';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { resolveColor, rgba, type ColorName } from '@/theme/colors';
import { Radius } from '@/theme/styleHelpers';
import { lightTheme } from '@/theme/Theme';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { PendingIcon } from '../feedback/PendingIcon';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';
import { Touchable } from './Touchable';

/** The hit slop brings the low ones to a touch target of 44 points. */
export const LEGACY_BUTTON_SIZES = {
  small: {
    height: 32,
    padding: spacePx.default,
    radius: Radius.small,
    iconOnlyWidth: 34,
    font: 'xsmall',
    iconSize: 16,
    hitSlop: 6,
  },
  medium: {
    height: 40,
    padding: spacePx.default,
    radius: Radius.small,
    iconOnlyWidth: 40,
    font: 'small',
    iconSize: 18,
    hitSlop: 2,
  },
  large: {
    height: 48,
    padding: spacePx.xl,
    radius: Radius.medium,
    iconOnlyWidth: 50,
    font: 'base',
    iconSize: 20,
    hitSlop: undefined,
  },
} as const;

const TYPES = {
  default: { fill: 'gray5', label: 'content.primary' },
  primary: { fill: 'background.brand', label: 'content.white' },
  success: { fill: 'green9', label: 'content.white' },
  danger: { fill: 'red9', label: 'content.white' },
  info: { fill: 'blue9', label: 'content.white' },
  transparent: { fill: 'transparent', label: 'blue9' },
  muted: { fill: 'transparent', label: 'content.secondary' },
  empty: { fill: 'background.primary', label: 'content.primary' },
} satisfies Record<string, { fill: ColorName; label: ColorName }>;

export type ButtonProps = {
  text?: string;
  icon?: IconName;
  type?: keyof typeof TYPES;
  size?: keyof typeof LEGACY_BUTTON_SIZES;
  disabled?: boolean;
  pending?: boolean;
  round?: boolean;
  wide?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  textColor?: ColorName;
  textStyle?: StyleProp<TextStyle>;
  backgroundStyle?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
};

/** The older kit's flat button. */
export function Button({ text, icon, type = 'default', size = 'medium', pending, ...props }: ButtonProps) {
  const theme = useTheme();
  const { height, padding, radius, iconOnlyWidth, font, iconSize, hitSlop } = LEGACY_BUTTON_SIZES[size];
  const { fill, label } = TYPES[type];
  // The dark theme's hues are made to be read as text, and are too light to carry white.
  const fillColor = resolveColor(fill, label === 'content.white' ? lightTheme : theme);
  const ink = props.textColor ?? label;
  const disabled = Boolean(props.disabled || pending);
  const shape = { borderRadius: props.round ? Radius.round : radius, width: icon && !text ? iconOnlyWidth : undefined };

  return (
    <View style={[disabled && { opacity: 0.6 }, props.wide && { alignSelf: 'stretch' }, props.style]}>
      <Touchable
        role="button"
        aria-label={props.accessibilityLabel ?? text ?? (icon && startCase(icon))}
        aria-busy={pending}
        disabled={disabled}
        hitSlop={{ top: hitSlop, bottom: hitSlop }}
        onPress={props.onPress}
        testID={props.testID}
        className="focus-ring-outside flex-row items-center justify-center gap-xs"
        style={[
          shape,
          { height, paddingHorizontal: shape.width ? 0 : padding },
          { backgroundColor: type === 'empty' ? rgba(fillColor, 0.85) : fillColor },
          props.backgroundStyle,
        ]}
      >
        {pending && <PendingIcon size={iconSize} color={ink} />}
        {!pending && icon && <Icon name={icon} size={iconSize} color={ink} />}
        {!pending && !!text && (
          <Text size={font} fontStyle="medium" color={ink} lines={1} style={[{ flexShrink: 1 }, props.textStyle]}>
            {text}
          </Text>
        )}
      </Touchable>
    </View>
  );
}
