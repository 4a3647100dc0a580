/*
 * Draws a settings row with a switch at its end. The exported component is a thin shell that swaps
 * the caller's callback for a stable one, and the memoised `Toggle` inside does the drawing. The
 * value belongs to the caller, who has to pass the new one back after `onValueChange`.
 */
import { memo, type ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { cn } from '@/theme/classNames';
import { ItemRow } from '../lists/ItemRow';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';
import { Switch } from './Switch';

type Props = {
  text?: ReactNode;
  textStyle?: StyleProp<TextStyle>;
  subtitle?: string;
  subtitleStyle?: StyleProp<TextStyle>;
  footer?: ReactNode;
  iconName?: IconName;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  smallSwitch?: boolean;
  showDivider?: boolean;
  /** Names the switch when `text` is an element. */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/**
 * The comparison is shallow: an element as `text` or `footer`, or a style object made during
 * render, is new each time and makes the row draw again.
 */
const Toggle = memo(function Toggle({
  text,
  textStyle,
  subtitle,
  subtitleStyle,
  footer,
  iconName,
  value,
  onValueChange,
  disabled,
  smallSwitch,
  showDivider,
  accessibilityLabel,
  style,
}: Props) {
  // Zero counts as text and is drawn. Plain text also names the switch unless `accessibilityLabel`
  // is given; with an element or no text, the subtitle does.
  const isPlainText = typeof text === 'string' || typeof text === 'number';
  return (
    <ItemRow className={cn('flex-row items-center', showDivider && 'border border-divider-primary')} style={style}>
      {iconName && <Icon name={iconName} size={16} color="content.primary" className="mr-default" />}
      <View className="mr-xl flex-1 gap-2xs">
        {isPlainText
          ? text !== '' && (
              <Text fontStyle="medium" style={textStyle}>
                {text}
              </Text>
            )
          : text}
        {!!subtitle && (
          <Text size="small" color="content.secondary" style={subtitleStyle}>
            {subtitle}
          </Text>
        )}
        {footer}
      </View>
      <Switch
        accessibilityLabel={accessibilityLabel ?? (isPlainText ? String(text) : subtitle)}
        value={value}
        onValueChange={onValueChange}
        disabled={disabled}
        small={smallSwitch}
      />
    </ItemRow>
  );
});

/** Drawn anew only when it has changed, since screens of many switches give each a new callback whenever one does. */
export function SettingsToggle({ onValueChange, ...props }: Props) {
  // Passing the caller's function straight on would defeat the memo whenever the parent makes a
  // new one.
  return <Toggle {...props} onValueChange={useStableCallback(onValueChange)} />;
}
