/*
 * Turns a value and a domain into percentage insets for one coloured box, rounding the corners at
 * the end away from zero.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { calculateBottomTop, toPercent, type BarRange } from './barGeometry';

type Props = { value: number; range: BarRange; backgroundColor: string; style?: StyleProp<ViewStyle> };

/** A bar from zero to `value` within the domain `range`. It fills its parent. */
export function SingleBar({ value, range, backgroundColor, style }: Props) {
  // For 50 in `[0, 200]` this gives bottom 0 and top 0.75. A domain of `[0, 0]` gives NaN, and
  // then no box is drawn.
  const [bottom, top] = calculateBottomTop(value, range);
  return (
    <View style={[StyleSheet.absoluteFill, style]}>
      {!Number.isNaN(top) && (
        <View
          className={cn('absolute inset-x-0', value < 0 ? 'rounded-b-xs' : 'rounded-t-xs')}
          style={{ top: toPercent(top), bottom: toPercent(bottom), backgroundColor }}
        />
      )}
    </View>
  );
}
