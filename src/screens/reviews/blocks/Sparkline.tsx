/*
 * Turns a list of numbers into a chart option without axes, symbols or animation, and hands it to
 * `EChart`. The vertical range runs from the lowest to the highest value, so the drawing shows the
 * shape of a course and not its size: [100, 101] fills the height just as [0, 1000] does.
 */
import { useMemo } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { useTheme } from '@/theme/useTheme';

interface Props {
  color: string;
  data: readonly number[];
  width: number;
  height: number;
  strokeWidth?: number;
  style?: StyleProp<ViewStyle>;
}

/** A series at a glance, over a dashed line at its first value. */
export const Sparkline = deepMemo(function Sparkline({ color, data, width, height, strokeWidth = 2, style }: Props) {
  const { divider } = useTheme().variables.color;
  const option = useMemo((): EChartOption => {
    const line = { type: 'line', showSymbol: false, silent: true, animation: false } as const;
    // Half a stroke stays free above and below, 1 for the default width of 2, or a line at an
    // extreme would be cut. The dashed series comes first, so the coloured one lies over it.
    return {
      grid: { top: strokeWidth / 2, bottom: strokeWidth / 2, left: 0, right: 0 },
      xAxis: { type: 'category', show: false, boundaryGap: false },
      yAxis: { type: 'value', show: false, min: 'dataMin', max: 'dataMax' },
      series: [
        {
          ...line,
          data: data.map(() => data[0] ?? 0),
          lineStyle: { color: divider.tertiary, width: strokeWidth, type: 'dashed' },
        },
        { ...line, data: [...data], lineStyle: { color, width: strokeWidth } },
      ],
    };
  }, [color, data, divider, strokeWidth]);
  return (
    <View aria-hidden style={style}>
      <EChart option={option} width={width} height={height} />
    </View>
  );
});
