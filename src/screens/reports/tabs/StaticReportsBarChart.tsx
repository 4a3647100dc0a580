/*
 * Draws the bars of a report as a still chart of fixed width. It estimates the lines of the legend
 * first, because both the space under the bars and the height of the whole depend on them.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { spacePx } from '@/theme/tokens';
import { fontFamilies, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import type { Timeframe } from '@common/generated/graphql';
import { layOutStillBars, STILL_BARS } from '../stillBars';
import { withChartColors } from './chartColors';
import type { ReportsBarRow, ReportsBarSeries } from './reportBars';

const LEGEND_ROW_HEIGHT = 20;
const AXIS_LABELS_HEIGHT = 28;

/** How many lines the engine's legend takes. It breaks them by itself, but leaves no room for them. */
function estimateLegendRows(labels: readonly string[], width: number): number {
  // Starts at one row, so an empty legend still counts as one.
  let [rows, used] = [1, 0];
  for (const { length } of labels) {
    const labelWidth = 13 + 6 * length + 10;
    // With a width of 200, labels of 8, 9 and 11 letters take 71, 77 and 89: the third would reach
    // 237 and starts row two. A label wider than the line adds no empty row before it, thanks to
    // `used > 0`.
    if (used > 0 && used + labelWidth > width) [rows, used] = [rows + 1, 0];
    used += labelWidth;
  }
  return rows;
}

type Props = {
  data: readonly ReportsBarRow[];
  series: readonly ReportsBarSeries[];
  timeframe: Timeframe;
  width?: number;
  height?: number;
};

/** The newest periods that fit, for a shared picture. */
export function StaticReportsBarChart({ data, series, timeframe, width = 600, height = 300 }: Props) {
  const theme = useTheme();
  const { hideAmounts } = useChartContext();
  const legendRows = estimateLegendRows(
    series.map(({ label }) => label),
    width - 2 * spacePx.default,
  );

  const option = useMemo((): EChartOption => {
    const { label } = theme.variables.color.chart;
    // Only the `visible` rows become bars, so the series below must read those and not `data`.
    const { visible, frame } = layOutStillBars({
      data,
      getDate: ({ date }) => date,
      timeframe,
      width,
      bottom: AXIS_LABELS_HEIGHT + LEGEND_ROW_HEIGHT * legendRows,
      hideAmounts,
      theme,
    });

    return {
      ...frame,
      legend: {
        bottom: 0,
        // By position, since two merchants may share a name.
        data: series.map((_, index) => String(index)),
        // Gets the name as text, the series' position, and turns it back into a label. The series
        // below must carry the same names.
        formatter: (index) => series[Number(index)]?.label ?? '',
        icon: 'circle',
        itemWidth: 8,
        itemHeight: 8,
        textStyle: { color: label, fontFamily: fontFamilies['primary-book'], fontSize: sizes.xxsmall },
      },
      series: withChartColors(series, theme).map(({ id, color }, index) => ({
        ...STILL_BARS,
        name: String(index),
        color,
        data: visible.map(({ amounts }) => amounts[id] ?? 0),
      })),
    };
  }, [data, series, timeframe, width, hideAmounts, legendRows, theme]);

  // Each further legend row adds as much height as it takes at the bottom. One row leaves 300 - 48
  // = 252 above it, three leave 340 - 88 = 252, so the bars don't shrink.
  return (
    <View style={{ width }}>
      <EChart option={option} width={width} height={height + LEGEND_ROW_HEIGHT * (legendRows - 1)} />
    </View>
  );
}
