/*
 * Draws a round swatch of a given colour, either as a plain view or, when there is a press
 * handler, as a touchable. The handler receives the colour, so that one function can serve a row
 * of swatches. Without a label of its own, a pressable swatch is announced by its colour string.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '../buttons/Touchable';

export type DotProps = {
  size?: number;
  /** A literal colour. */
  color: string;
  style?: StyleProp<ViewStyle>;
  onPress?: (color: string) => void;
  accessibilityLabel?: string;
};

/** A colour swatch. */
export function Dot({ size = 16, color, style, onPress, accessibilityLabel = color }: DotProps) {
  const swatch = [{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }, style];
  if (!onPress) return <View style={swatch} />;
  return (
    <Touchable
      aria-label={accessibilityLabel}
      className="focus-ring-outside"
      style={swatch}
      onPress={() => onPress(color)}
    />
  );
}
