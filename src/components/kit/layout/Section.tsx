/*
 * Draws a group of rows under a small header, with an optional description above them and a
 * footnote below. The header row is there even without a title or subtitle, at a fixed height.
 * That height is also published on the component, for lists that compute offsets without
 * measuring.
 */
import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';
import { Text } from '../text/Text';

/**
 * Serves both as the default of the `height` prop and as `Section.height`. A section given another
 * `height` no longer matches the published number, so its list must count with the value it
 * passed.
 */
const HEADER_HEIGHT = 36;
/**
 * Shared by title and subtitle so that they match; `lines: 1` goes with the fixed row height,
 * which has no room for a second line.
 */
const HEADER_TEXT = { size: 'xsmall', fontStyle: 'medium', color: 'content.secondary', lines: 1 } as const;

export type SectionProps = PropsWithChildren<{
  title?: string;
  subtitle?: string;
  /**
   * Makes the subtitle touchable; without a subtitle there is nothing to press and this has no
   * effect.
   */
  onPressSubtitle?: () => void;
  description?: string;
  footnote?: string;
  /** Of the header row. */
  height?: number;
  /**
   * Colours the lines above and below the children, and is 'background.page' when left out.
   */
  borderColor?: ColorName;
  largeSidePadding?: boolean;
  style?: StyleProp<ViewStyle>;
  headerStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  subtitleStyle?: StyleProp<TextStyle>;
  descriptionStyle?: StyleProp<TextStyle>;
}>;

/** A titled group of rows. */
export function Section({
  title,
  subtitle,
  description,
  footnote,
  height = HEADER_HEIGHT,
  children,
  ...props
}: SectionProps) {
  const borderColor = resolveColor(props.borderColor ?? 'background.page', useTheme());
  // Built once and used in both branches below, bare or inside a Touchable. An empty subtitle
  // makes this false, which React draws as nothing.
  const subtitleText = !!subtitle && (
    <Text {...HEADER_TEXT} style={props.subtitleStyle}>
      {subtitle}
    </Text>
  );

  return (
    <View style={props.style}>
      <View
        className={cn(
          'flex-row items-center gap-xs self-stretch',
          props.largeSidePadding ? 'px-xl' : 'px-default',
          Boolean(children && title) && 'mt-default',
        )}
        style={[{ height }, props.headerStyle]}
      >
        <View className="flex-1">
          {!!title && (
            <Text role="heading" aria-level={2} {...HEADER_TEXT} style={props.titleStyle}>
              {title}
            </Text>
          )}
        </View>
        {subtitleText && props.onPressSubtitle ? (
          <Touchable hapticFeedback useMinimumArea onPress={props.onPressSubtitle}>
            {subtitleText}
          </Touchable>
        ) : (
          subtitleText
        )}
      </View>
      {!!description && (
        <View className="px-default">
          <Text size="small" style={props.descriptionStyle}>
            {description}
          </Text>
        </View>
      )}
      {!!children && (
        <View style={{ marginTop: 7, borderTopWidth: 1, borderBottomWidth: 1, borderColor }}>{children}</View>
      )}
      {!!footnote && (
        <View className="pt-default pr-15 pb-xl pl-xl">
          <Text size="small" color="content.secondary">
            {footnote}
          </Text>
        </View>
      )}
    </View>
  );
}

/** For section lists that work out the offsets of their rows. */
Section.height = HEADER_HEIGHT;
