import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { radiusPx } from '@/theme/tokens';
import { QelText } from '@/components/qel/QelText';
import { AnimatedHorizontalBar, type AnimatedHorizontalBarProps } from './AnimatedHorizontalBar';

export type HorizontalBarChartBarLargeProps = AnimatedHorizontalBarProps & {
  /** The labels stand on it: give a tint. */
  barColor: string;
  label?: string;
  rightLabel?: string;
  labelStyle?: StyleProp<TextStyle>;
};

/** One row of a horizontal bar chart: a name and a value over their bar. `style` is the row's. */
export function HorizontalBarChartBarLarge({
  barColor,
  label,
  rightLabel,
  labelStyle,
  style,
  ...bar
}: HorizontalBarChartBarLargeProps) {
  return (
    <View className="h-[75px] flex-row items-center justify-between" style={style}>
      <AnimatedHorizontalBar {...bar} style={[styles.bar, { backgroundColor: barColor }]} />
      {!!label && (
        <QelText numberOfLines={2} className="mr-sm ml-xl shrink" style={labelStyle}>
          {label}
        </QelText>
      )}
      {!!rightLabel && (
        <QelText weight="medium" className="mr-sm shrink-0 tabular-nums" style={labelStyle}>
          {rightLabel}
        </QelText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    minWidth: 8,
    borderTopRightRadius: radiusPx.lg,
    borderBottomRightRadius: radiusPx.lg,
  },
});
