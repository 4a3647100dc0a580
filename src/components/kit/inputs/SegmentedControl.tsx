/*
 * Draws a row of options of which one can be active, as a radio group. The control keeps no state:
 * the caller's `value` decides which option is active, and a press on another one reports that
 * option's value. `renderOption` first brings plain texts and option objects into one shape, so
 * the rest treats them alike. The same row is then returned bare or wrapped in a horizontal
 * scroller.
 */
import { ScrollView, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { arrowKeyProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { spacePx } from '@/theme/tokens';
import { Font } from '@/theme/typography';
import { Touchable } from '../buttons/Touchable';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

/** To a touch target of 44 points. */
const HIT_SLOP = { top: 6, bottom: 6 };

/**
 * The title is also the React key, so titles within one control must differ.
 */
type SegmentedControlOption<Value> = { title: string; value: Value; icon?: IconName; badged?: boolean };

type Props<Value> = {
  /** The value of a plain text is its position. */
  options: readonly (SegmentedControlOption<Value> | string)[];
  /**
   * Matched with `===`; if no option has this value, none is active.
   */
  value?: Value;
  onChange?: (value: Value) => void;
  /** What the control lies on. */
  background?: 'base' | 'card';
  /**
   * Options then take the width of their content and the row scrolls, instead of sharing the width
   * equally.
   */
  scroll?: boolean;
  /**
   * Takes the place of `background` for the active option's fill, and turns all text and icons
   * white.
   */
  dark?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Lies under the active fill, so a background colour given here shows on the inactive options
   * only.
   */
  optionStyle?: StyleProp<ViewStyle>;
  activeOptionStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  activeTextStyle?: StyleProp<TextStyle>;
};

export function SegmentedControl<Value = number>({
  options,
  value,
  onChange,
  background = 'card',
  scroll,
  dark,
  style,
  optionStyle,
  activeOptionStyle,
  textStyle,
  activeTextStyle,
}: Props<Value>) {
  const styles = useLegacyStyleSheet(sheet);

  const renderOption = (entry: Props<Value>['options'][number], index: number) => {
    // The cast is unchecked: with plain texts, `Value` has to be a type that takes numbers. For
    // ['Debit', 'Credit'] and a value of 0, "Debit" is active and a press on "Credit" reports 1.
    const option = typeof entry === 'string' ? { title: entry, value: index as Value } : entry;
    const isActive = option.value === value;
    // On dark, active and inactive share one colour, so the inactive ones are told apart by the
    // dimmed content below.
    const color = dark ? 'content.white' : isActive ? 'content.primary' : 'content.secondary';
    return (
      <Touchable
        key={option.title}
        hitSlop={HIT_SLOP}
        role="radio"
        aria-checked={isActive}
        // Not disabled while active: that would drop the keyboard's focus the moment an option is chosen.
        activeOpacity={isActive ? 1 : undefined}
        onPress={() => !isActive && onChange?.(option.value)}
        className={cn(!isActive && 'web:hover:bg-content-secondary/10')}
        style={[
          styles.option,
          scroll ? styles.scrollingOption : styles.sharingOption,
          optionStyle,
          isActive && [styles[dark ? 'dark' : background], activeOptionStyle],
        ]}
      >
        <View style={[styles.content, dark && !isActive && styles.dimmed]}>
          {option.icon && <Icon name={option.icon} size={13} color={color} className="mr-xs" />}
          <Text lines={1} color={color} style={[styles.label, textStyle, isActive && activeTextStyle]}>
            {option.title}
          </Text>
          {option.badged && <View style={styles.badge} />}
        </View>
      </Touchable>
    );
  };

  const row = (
    <View role="radiogroup" style={[styles.row, scroll && styles.grow, style]} {...arrowKeyProps}>
      {options.map(renderOption)}
    </View>
  );
  // In the scroller, the row and the content container both grow, so a few short options still
  // fill the width.
  if (!scroll) return row;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.scroller}
      contentContainerStyle={styles.grow}
    >
      {row}
    </ScrollView>
  );
}

/**
 * The scroller's zero `flexGrow` stops it from stretching along its parent, as a ScrollView
 * otherwise would. The radius of 16.5 is half the height of 33, which gives round ends, so change
 * the two together.
 */
const sheet = createLegacyStyleSheet(({ color, variables }) => ({
  scroller: { flexGrow: 0, flexShrink: 0 },
  grow: { flexGrow: 1 },
  row: { flexDirection: 'row' },
  option: { height: 33, borderRadius: 16.5, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  // Equal shares leave little room on a phone, so these give up side padding before they cut a title.
  sharingOption: { flex: 1, paddingHorizontal: spacePx['2xs'] },
  scrollingOption: { flexGrow: 1, paddingHorizontal: spacePx.default },
  card: { backgroundColor: variables.color.background.secondary },
  base: { backgroundColor: variables.color.background.tertiary },
  dark: { backgroundColor: color.navyLight },
  content: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
  dimmed: { opacity: 0.7 },
  label: { ...Font.small, ...Font.medium, flexShrink: 1 },
  badge: { width: 4, height: 4, marginLeft: 6, borderRadius: 2, backgroundColor: variables.color.background.brand },
}));
