/*
 * Draws a pill that acts as a checkbox, in a filled and a bordered look. The caller owns `value`:
 * a press hands over its opposite, and the pill changes when the new value comes back. The
 * bordered look is the same component with the gradient off and its own styles passed through the
 * ordinary style props.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { createLegacyStyleSheet, useLegacyStyleSheet } from '@/theme/legacyStyleSheet';
import { Gradient } from '@/theme/styleHelpers';
import { spacePx } from '@/theme/tokens';
import { Font } from '@/theme/typography';
import { Touchable } from '../buttons/Touchable';
import { Text } from '../text/Text';

type Props = {
  children?: ReactNode;
  value?: boolean;
  /** Receives the state to change to. */
  onPress: (value: boolean) => void;
  left?: ReactNode;
  gradient?: boolean;
  style?: StyleProp<ViewStyle>;
  activeStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  activeTextStyle?: StyleProp<TextStyle>;
  adjustsFontSizeToFit?: boolean;
  minimumFontScale?: number;
};

export function TogglePill({
  children,
  value = false,
  onPress,
  left,
  gradient = true,
  style,
  activeStyle,
  textStyle,
  activeTextStyle,
  adjustsFontSizeToFit = true,
  minimumFontScale = 0.7,
}: Props) {
  const styles = useLegacyStyleSheet(sheet);
  // Later styles win, so `activeStyle` overrides `style` while on, and `activeTextStyle` overrides
  // `textStyle` as well as the white label. The gradient is filled absolutely and comes before
  // `left` and the label, so it lies behind them; the pill's hidden overflow cuts it to the round
  // ends.
  return (
    <Touchable
      role="checkbox"
      aria-checked={value}
      onPress={() => onPress(!value)}
      style={[styles.pill, style, value && activeStyle]}
    >
      {value && gradient && (
        <LinearGradient colors={Gradient.primary} start={[0, 0]} end={[1, 0]} style={StyleSheet.absoluteFill} />
      )}
      {left}
      <Text
        lines={1}
        adjustsFontSizeToFit={adjustsFontSizeToFit}
        minimumFontScale={minimumFontScale}
        style={[styles.label, value && styles.labelOn, textStyle, value && activeTextStyle]}
      >
        {children}
      </Text>
    </Touchable>
  );
}

export function TogglePillBordered({ style, ...props }: Omit<Props, 'gradient'>) {
  const styles = useLegacyStyleSheet(sheet);
  // `bordered` stands after the caller's `style` and wins where both set a property. The props
  // after the spread replace `activeStyle`, `textStyle` and `activeTextStyle` from the caller.
  return (
    <TogglePill
      {...props}
      gradient={false}
      style={[style, styles.bordered]}
      activeStyle={styles.borderedOn}
      textStyle={styles.borderedLabel}
      activeTextStyle={styles.borderedLabelOn}
    />
  );
}

/**
 * `bordered` undoes the fixed height and page colour of `pill`, and `borderedLabel` drops the
 * label's side padding because the bordered pill pads itself.
 */
const sheet = createLegacyStyleSheet(({ color, variables }) => ({
  pill: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 9999,
    backgroundColor: variables.color.background.page,
  },
  label: { ...Font.medium, paddingHorizontal: spacePx.xl },
  labelOn: { color: variables.color.content.white },
  bordered: {
    height: 'auto',
    paddingHorizontal: spacePx.sm,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: color.gray5,
    backgroundColor: 'transparent',
  },
  borderedOn: { borderColor: variables.color.background.brand, backgroundColor: color.orange3 },
  borderedLabel: { ...Font.small, ...Font.book, paddingHorizontal: 0 },
  borderedLabelOn: { color: variables.color.content.primary },
}));
