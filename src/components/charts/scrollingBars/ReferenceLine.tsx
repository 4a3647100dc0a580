/*
 * Lays a dashed rule and a stack of text lines over a chart. Both are positioned absolutely and
 * add no height to their row, so the caller's `style` has to set the level.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Font } from '@/theme/typography';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { QelText } from '@/components/qel/QelText';

type Props = { text: readonly string[]; style?: StyleProp<ViewStyle> };

/** A dashed level across a chart, named at its right end. */
export function ReferenceLine({ text, style }: Props) {
  return (
    <View style={[styles.row, style]}>
      <DashedLine borderColor="gray9" style={styles.line} />
      <View style={styles.labels}>
        {text.map((line, index) => (
          <QelText key={index} weight="medium" color="secondary" style={styles.label}>
            {line}
          </QelText>
        ))}
      </View>
    </View>
  );
}

/**
 * The rule stops 50 points short of the right edge to leave room for the labels, which hang 15
 * points below the row. Without `pointerEvents: 'none'` the row could take presses meant for the
 * bars.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', pointerEvents: 'none' },
  line: { position: 'absolute', left: 0, right: 50 },
  labels: { position: 'absolute', right: 0, bottom: -15 },
  label: { ...Font.xxsmall, letterSpacing: 0, textAlign: 'right' },
});
