/*
 * Lets the entries wrap over several rows when they don't fit in one. The top margin belongs to
 * each entry, not to the container, so that wrapped rows are spaced apart too.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { spacePx } from '@/theme/tokens';
import { ChartLegendItem, type LegendItem } from './ChartLegendItem';

type Props = { items: readonly LegendItem[]; marginTop?: number; style?: StyleProp<ViewStyle> };

/** The names of a chart's lines, centred under it. */
export function ChartLegend({ items, marginTop = spacePx.default, style }: Props) {
  return (
    <View className="max-w-full flex-row flex-wrap justify-center" style={style}>
      {items.map((item, index) => (
        <View key={index} className="max-w-full px-sm" style={{ marginTop }}>
          <ChartLegendItem {...item} />
        </View>
      ))}
    </View>
  );
}
