/*
 * Draws one pressable row of a rounded section, from an icon on a tinted ground to a trailing
 * icon. `SegwayLinkV2` lays out the content and hands the place flags to `SegwayLinkContainer`,
 * which turns them into corners and dividers. A row knows nothing of its neighbours, so the caller
 * must mark the first and the last one.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '../buttons/Touchable';
import { Badge } from '../feedback/Badge';
import { FlexContainer } from '../layout/FlexContainer';
import { Icon } from '../media/Icon';
import { Text } from '../text/Text';
import { getTrailingIcon, type LinkRowProps } from './linkRow';

type BoxProps = ComponentProps<typeof FlexContainer>;
/**
 * The flags are independent: a lone row sets both, and a middle row sets neither and keeps square
 * corners with a line below.
 */
type PlaceInSection = { isFirstInSection?: boolean; isLastInSection?: boolean };

type Props = LinkRowProps &
  PlaceInSection & {
    /**
     * Spread after the row's own text props, so it replaces them. A `style` in here drops
     * `titleStyle` instead of merging with it, and a `className` drops the `shrink`.
     */
    titleProps?: ComponentProps<typeof Text>;
    iconBgColor?: BoxProps['backgroundColor'];
    hasNewBadge?: boolean;
  };

/** The ground of one row in a rounded section. */
function SegwayLinkContainer({ isFirstInSection, isLastInSection, style, ...props }: BoxProps & PlaceInSection) {
  // `style` is pulled out of the props so that it joins the end of the array; left in the spread,
  // it would replace the height and the corners. The other props do come after the defaults, so a
  // caller's background or border wins.
  return (
    <FlexContainer
      backgroundColor="background.primary"
      borderBottomColor="divider.primary"
      borderBottomWidth={isLastInSection ? 0 : 1}
      style={[styles.row, isFirstInSection && styles.first, isLastInSection && styles.last, style]}
      {...props}
    />
  );
}

/** A settings row inside a rounded section. */
export function SegwayLinkV2({
  title,
  titleNumberOfLines = 1,
  titleStyle,
  titleProps,
  subtitle,
  color = 'content.primary',
  icon,
  iconBgColor = 'background.secondary',
  arrowColor = color,
  external,
  local,
  showRightIcon = true,
  right,
  hasNewBadge,
  isFirstInSection,
  isLastInSection,
  onPress,
  disabled,
  testID,
}: Props) {
  // `arrowColor` falls back to `color`, so a row in `content.danger` gets a matching arrow without
  // asking. The title may shrink, which leaves room for the badge beside a long one. The double
  // negation on `subtitle` matters for an empty string or a zero: rendered bare inside a `View`,
  // it would be text outside a `Text`, which React Native rejects.
  return (
    <Touchable onPress={onPress} disabled={disabled} testID={testID}>
      <SegwayLinkContainer
        alignCenter
        gap="small"
        paddingVertical="medium"
        paddingLeft="small"
        paddingRight="default"
        isFirstInSection={isFirstInSection}
        isLastInSection={isLastInSection}
      >
        {icon && (
          <FlexContainer borderRadius="xxsmall" padding="xxsmall" backgroundColor={iconBgColor}>
            <Icon name={icon} size={16} color={color} />
          </FlexContainer>
        )}
        <View className="flex-1 gap-xs">
          <View className="flex-row items-center gap-default">
            <Text color={color} lines={titleNumberOfLines} className="shrink" style={titleStyle} {...titleProps}>
              {title}
            </Text>
            {hasNewBadge && (
              <Badge color="orange" variant="solid">
                New
              </Badge>
            )}
          </View>
          {!!subtitle &&
            (typeof subtitle === 'string' ? (
              <Text size="small" color="content.secondary">
                {subtitle}
              </Text>
            ) : (
              subtitle
            ))}
        </View>
        {right}
        {showRightIcon && <Icon name={getTrailingIcon({ external, local })} size={18} color={arrowColor} />}
      </SegwayLinkContainer>
    </Touchable>
  );
}

/**
 * `first` and `last` touch different corners, so they can apply together without one undoing the
 * other.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44 },
  first: { borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  last: { borderBottomLeftRadius: 16, borderBottomRightRadius: 16 },
});
