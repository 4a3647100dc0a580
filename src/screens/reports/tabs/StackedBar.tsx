import { clamp } from 'es-toolkit';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { BarRange } from '@/components/charts/scrollingBars/barGeometry';
import { radiusPx } from '@/theme/tokens';

export interface BarSegment {
  /** Drawn when above 0. */
  value: number;
  color: string;
  dimmed?: boolean;
  /** Only for the finger and the mouse: the bar is a button itself, and a legend offers the same. */
  onPress?: () => void;
}

type Props = {
  /** From the bottom up. */
  segments: readonly BarSegment[];
  /** Its upper end fills the height. */
  range: BarRange;
  dimmed?: boolean;
  style?: StyleProp<ViewStyle>;
};

const SLIVER = 0.01;
const DIMMED_OPACITY = 0.4;
const toStylePercent = (fraction: number) => `${Number((fraction * 100).toFixed(2))}%` as const;

/** Where each segment stands, as fractions of the bar. What no longer fits is left out. */
function layOutSegments(segments: readonly BarSegment[], max: number) {
  let sum = 0;
  return segments
    .filter(({ value }) => value > 0)
    .flatMap((segment) => {
      const bottom = clamp(sum / max, 0, 1);
      const room = 1 - bottom;
      sum += segment.value;
      return room > 0 ? [{ ...segment, bottom, height: Math.min(room, Math.max(segment.value / max, SLIVER)) }] : [];
    });
}

/** One bar of coloured segments. It fills its parent. */
export function StackedBar({ segments, range: [, max], dimmed, style }: Props) {
  const drawn = max > 0 ? layOutSegments(segments, max) : [];
  return (
    <View style={[StyleSheet.absoluteFill, dimmed && styles.dimmed, style]}>
      {drawn.map(({ bottom, height, color, onPress, ...segment }, index) => {
        const shape = [
          styles.segment,
          { bottom: toStylePercent(bottom), height: toStylePercent(height), backgroundColor: color },
          index === 0 && styles.lowest,
          index === drawn.length - 1 && styles.highest,
          segment.dimmed && styles.dimmed,
        ];
        return onPress ? (
          <Pressable key={index} accessible={false} focusable={false} onPress={onPress} style={shape} />
        ) : (
          <View key={index} style={shape} />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  segment: { position: 'absolute', left: 0, right: 0 },
  lowest: { borderBottomLeftRadius: radiusPx.xs, borderBottomRightRadius: radiusPx.xs },
  highest: { borderTopLeftRadius: radiusPx.xs, borderTopRightRadius: radiusPx.xs },
  dimmed: { opacity: DIMMED_OPACITY },
});
