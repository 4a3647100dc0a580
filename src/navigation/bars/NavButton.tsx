/*
 * Draws a touchable icon or word with an optional count at its corner. It comes in two forms: one
 * for direct use, and a registered one for top bars that adds the bar's tint and margins and
 * leaves the drawing to the first.
 */
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { Touchable, type TouchableProps } from '@/components/kit/buttons/Touchable';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelBadge } from '@/components/qel/QelBadge';
import { isAndroid } from '@/platform/device';
import type { ColorName } from '@/theme/colors';
import { NAV_BUTTON_SIZE } from '../presets';
import { registerComponent } from '../registerComponent';
import { getIconLabel } from './iconLabels';

export type NavButtonProps = TouchableProps & {
  /** Drawn instead of the title. */
  icon?: IconName;
  title?: string;
  color?: ColorName;
  /**
   * For the icon only; the title's text goes by `small`.
   */
  size?: number;
  small?: boolean;
  badgeCount?: number;
  textStyle?: StyleProp<TextStyle>;
};

/** An icon or an upper-case word, for top bars and the headers of sheets. */
export function NavButton(props: NavButtonProps) {
  const {
    icon,
    title,
    color = 'content.white',
    size = NAV_BUTTON_SIZE,
    small,
    badgeCount,
    textStyle,
    style,
    ...rest
  } = props;
  // The title names the button even where an icon is drawn instead. A title 'Filter' with a count
  // of 3 is read as 'Filter, 3'; a count of 0 is neither read nor drawn. An `aria-label` from the
  // caller comes later in the props and replaces all of this, the count too.
  const name = title ?? (icon && getIconLabel(icon));
  return (
    <Touchable
      useMinimumArea
      aria-label={badgeCount ? `${name}, ${badgeCount}` : name}
      {...rest}
      style={[styles.button, rest.disabled && styles.disabled, style]}
    >
      {icon ? (
        <Icon name={icon} color={color} size={size} />
      ) : (
        <Text
          lines={1}
          color={color}
          fontStyle="bold"
          size={small ? 'xxsmall' : 'small'}
          style={[styles.title, textStyle]}
        >
          {title}
        </Text>
      )}
      {!!badgeCount && (
        <View style={styles.badge}>
          <QelBadge
            size="xs"
            variant="solid"
            color="brand"
            rounded="pill"
            className="h-4 min-w-4 justify-center px-2xs"
            textClassName="text-2xs"
          >
            {String(badgeCount)}
          </QelBadge>
        </View>
      )}
    </Touchable>
  );
}

/**
 * `componentId` is taken out so that it isn't passed on to the touchable. The tint stands before
 * the spread, so a `color` among the props replaces it.
 */
function NavButtonInBar({ componentId: _componentId, style, ...props }: NavButtonProps & { componentId?: string }) {
  // The badge reaches 6 above the button, so only a button with a count moves down.
  const isLowered = isAndroid && !!props.badgeCount;
  return (
    <NavButton color="navBar.primary.tint" {...props} style={[styles.inBar, isLowered && styles.lowered, style]} />
  );
}
NavButtonInBar.componentName = 'NavButton';

/** A `NavButton` for a button record's `component`, such as a filter icon with its count. */
export const NavButtonComponent = registerComponent(NavButtonInBar);

/**
 * Later styles win: in a bar, the margins of `inBar` replace those of `button`, and the caller's
 * `style` comes last.
 */
const styles = StyleSheet.create({
  button: { marginLeft: 8, marginRight: isAndroid ? 8 : 0 },
  inBar: { marginLeft: 10, marginRight: 10 },
  disabled: { opacity: 0.6 },
  // Android's bar cuts off what reaches above a button.
  lowered: { marginTop: 5 },
  title: { paddingTop: 2, letterSpacing: 0.5, textTransform: 'uppercase' },
  badge: { position: 'absolute', top: -6, left: -8, pointerEvents: 'none' },
});
