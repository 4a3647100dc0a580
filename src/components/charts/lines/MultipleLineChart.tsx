/*
 * Turns rows of named fields into a line chart with one shared value axis, a category axis and an
 * optional legend. Keys and line options are paired first, and the pairs feed both the legend and
 * the series, so the two agree in order and colour. The option for the engine is built in one memo
 * from the rows, the pairs, the formatters and the theme, and EChart draws it.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { isNotNil } from '@common/lib/guards';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { useTheme } from '@/theme/useTheme';
import { BARE_CATEGORY_AXIS, estimateLabelWidth, getAxisLabelStyle, getValueAxis, getValueTicks } from '../axes';
import { ChartLegend } from '../legend/ChartLegend';
import { readCategory, readValue, type ChartRow } from '../chartRows';
import { EChart, type EChartOption } from '../EChart';
import { getLegendItemsForLines, pairLines, type LineOption } from './lineOptions';

export type MultipleLineChartProps = {
  data: readonly ChartRow[];
  xDataKey: string;
  yDataKeys: readonly string[];
  /** One for each of `yDataKeys`. */
  lineOptions: readonly LineOption[];
  height: number;
  formatXAxis?: (x: string) => string;
  formatYAxis?: (value: number) => string;
  showLegend?: boolean;
  /** A wish: ticks stay on round values. */
  yAxisTickCount?: number;
  /** The positions in `data` that get an x label; by default as many as fit. */
  xAxisTickIndices?: readonly number[];
  animationEnabled?: boolean;
};

/** Several named lines over one x field. */
export const MultipleLineChart = deepMemo(function MultipleLineChart({
  data,
  xDataKey,
  yDataKeys,
  lineOptions,
  height,
  formatXAxis = String,
  formatYAxis = formatCurrencyThousandsDecimal,
  showLegend,
  yAxisTickCount,
  xAxisTickIndices,
  animationEnabled = true,
}: MultipleLineChartProps) {
  const theme = useTheme();
  // A key without an option at its position is dropped: three keys with two options draw two
  // lines. The memo keeps the array's identity, on which the memo of the option depends.
  const lines = useMemo(() => pairLines(yDataKeys, lineOptions), [yDataKeys, lineOptions]);
  // Needed even when the legend is hidden, since the chart's aria-label lists these names.
  const legendItems = getLegendItemsForLines(lines);

  const option = useMemo((): EChartOption => {
    // Holds one entry for each row, in row order, because the engine matches values to categories
    // by position.
    const series = lines.map(([key, line]) => ({ ...line, values: data.map((row) => readValue(row, key)) }));
    // The lines share one scale, so the ticks come from all their values together. Missing values
    // are left out here but stay in the series, where they hold their place.
    const ticks = getValueTicks(series.flatMap(({ values }) => values).filter(isNotNil), formatYAxis, yAxisTickCount);
    // Without a boundary gap the first category sits on the left edge. A lone point gets the gap,
    // which puts it in the middle.
    const isSinglePoint = data.length === 1;

    return {
      animation: animationEnabled,
      grid: { top: 10, right: 8, bottom: 26, left: estimateLabelWidth(ticks.labels) + 12 },
      xAxis: {
        ...BARE_CATEGORY_AXIS,
        boundaryGap: isSinglePoint,
        data: data.map((row) => readCategory(row, xDataKey)),
        axisLabel: {
          ...getAxisLabelStyle(theme),
          margin: 12,
          hideOverlap: true,
          textMargin: [0, 6],
          interval: xAxisTickIndices ? (index) => xAxisTickIndices.includes(index) : 'auto',
          // Passes the category alone: the engine also hands over an index, which a formatter with
          // an optional second parameter would pick up.
          formatter: (x: string) => formatXAxis(x),
        },
      },
      yAxis: getValueAxis(theme, ticks, formatYAxis),
      series: series.map(({ values, lineColor, strokeWidth, isDashed, hasArea }) => ({
        type: 'line',
        data: values,
        color: lineColor,
        silent: true,
        symbol: 'circle',
        symbolSize: 8,
        // One value makes no line.
        showSymbol: values.filter(isNotNil).length === 1,
        showAllSymbol: true,
        lineStyle: { width: strokeWidth || 2.5, type: isDashed ? [4, 6] : 'solid', cap: 'round', join: 'round' },
        areaStyle: hasArea ? { opacity: 0.14 } : undefined,
      })),
    };
  }, [data, lines, xDataKey, formatXAxis, formatYAxis, yAxisTickCount, xAxisTickIndices, animationEnabled, theme]);

  return (
    <View className="w-full items-center justify-center">
      <EChart
        option={option}
        height={height}
        aria-label={`Line chart: ${legendItems.map(({ name }) => name).join(', ')}`}
      />
      {showLegend && <ChartLegend items={legendItems} />}
    </View>
  );
});
