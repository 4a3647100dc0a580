/*
 * Draws a full-width pressable row: an optional icon, a title with an optional subtitle under it,
 * an element of the caller's own, then a trailing icon. The whole row is one touch target. The
 * trailing icon's name comes from `getTrailingIcon`, which `SegwayLinkV2` uses too, so both rows
 * point the same way for the same flags.
 */
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';
import { Icon } from '../media/Icon';
import { SubtitleText } from '../text/SubtitleText';
import { Text } from '../text/Text';
import { ItemRow } from './ItemRow';
import { getTrailingIcon, type LinkRowProps } from './linkRow';

type Props = LinkRowProps & {
  /**
   * Reaches the subtitle only when that is a string. An element passed as `subtitle` is rendered
   * as it is, without this or `subtitleStyle`.
   */
  subtitleNumberOfLines?: number;
  subtitleStyle?: StyleProp<TextStyle>;
  /**
   * The divider is the row's top border, so the first row of a list has one as well unless this is
   * false.
   */
  showDivider?: boolean;
  style?: StyleProp<ViewStyle>;
  className?: string;
};

/** A full-width settings row that leads somewhere else. */
export function SegwayLink({
  title = '',
  titleNumberOfLines = 1,
  titleStyle,
  subtitle,
  subtitleNumberOfLines,
  subtitleStyle,
  icon,
  color = 'content.primary',
  arrowColor = 'content.primary',
  external,
  local,
  showRightIcon = true,
  right,
  showDivider = true,
  onPress,
  disabled,
  style,
  className,
  testID,
}: Props) {
  // The subtitle takes its colour through a style, which needs a real colour where `Text` and
  // `Icon` take a theme name. It stands first in the style array, so a colour in `subtitleStyle`
  // overrides it.
  const subtitleColor = resolveColor(color, useTheme());
  return (
    <Touchable onPress={onPress} disabled={disabled} testID={testID}>
      <ItemRow
        className={cn(
          'flex-row items-center py-lg pr-default',
          showDivider && 'border-t border-divider-primary',
          className,
        )}
        style={style}
      >
        {icon && <Icon name={icon} size={18} color={color} className="mr-default -mb-px" />}
        <View className="mr-xl min-w-0 flex-1">
          <Text color={color} lines={titleNumberOfLines} style={titleStyle}>
            {title}
          </Text>
          {!!subtitle &&
            (typeof subtitle === 'string' ? (
              <SubtitleText lines={subtitleNumberOfLines} style={[{ color: subtitleColor }, subtitleStyle]}>
                {subtitle}
              </SubtitleText>
            ) : (
              subtitle
            ))}
        </View>
        {right}
        {showRightIcon && (
          <Icon name={getTrailingIcon({ external, local })} size={18} color={arrowColor} className="ml-auto" />
        )}
      </ItemRow>
    </Touchable>
  );
}
