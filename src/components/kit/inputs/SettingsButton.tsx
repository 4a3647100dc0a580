/*
 * Lays out an icon, a column of text and a button in one row, and keeps no state. The text column
 * may shrink only to its minimum width; when the button no longer fits beside it, the row wraps
 * and the button moves to a line below.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import type { ButtonSize } from '../buttons/AbstractButton';
import { DefaultButton } from '../buttons/DefaultButton';
import { PrimaryButton } from '../buttons/PrimaryButton';
import { ItemRow } from '../lists/ItemRow';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

type Props = {
  /**
   * A string or number is set in the kit's own text style. An element is drawn as it is, and
   * `textStyle` then has no effect.
   */
  text?: ReactNode;
  textStyle?: StyleProp<TextStyle>;
  subtitle?: string;
  subtitleStyle?: StyleProp<TextStyle>;
  footer?: ReactNode;
  iconName?: IconName;
  buttonText: string;
  buttonIcon?: IconName;
  buttonSize?: ButtonSize;
  /**
   * Left out, the width is undefined and the button takes its own size. The automatic left margin
   * keeps it at the right, even on a line of its own.
   */
  buttonFixedWidth?: number;
  /** For an action that isn't the main one of its page. */
  useDefaultButton?: boolean;
  onPress: () => void;
  disabled?: boolean;
  showDivider?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A settings row with a button at its right. */
export function SettingsButton({
  text,
  textStyle,
  subtitle,
  subtitleStyle,
  footer,
  iconName,
  buttonText,
  buttonIcon,
  buttonSize = 'small',
  buttonFixedWidth,
  useDefaultButton = false,
  onPress,
  disabled = false,
  showDivider,
  style,
}: Props) {
  // Both buttons get the same props, so the choice comes down to which component is drawn.
  const Button = useDefaultButton ? DefaultButton : PrimaryButton;
  return (
    <ItemRow
      className={cn('flex-row flex-wrap items-start gap-y-sm', showDivider && 'border border-divider-primary')}
      style={style}
    >
      {iconName && <Icon name={iconName} size={16} color="content.primary" className="mr-default mt-1" />}
      <View className="mr-default min-w-36 flex-1 gap-2xs">
        {typeof text === 'string' || typeof text === 'number' ? (
          <Text fontStyle="medium" style={textStyle}>
            {text}
          </Text>
        ) : (
          text
        )}
        {!!subtitle && (
          <Text size="small" color="content.secondary" style={subtitleStyle}>
            {subtitle}
          </Text>
        )}
        {footer}
      </View>
      <Button
        size={buttonSize}
        rightIcon={buttonIcon}
        disabled={disabled}
        onPress={onPress}
        style={{ width: buttonFixedWidth, marginLeft: 'auto' }}
      >
        {buttonText}
      </Button>
    </ItemRow>
  );
}
