/*
 * Draws a bar chart of amounts by category and reports the row of a pressed bar. The rows feed two
 * layers of the same size: the chart, which handles the pointer, and invisible pressables beneath
 * it, which serve keyboards and screen readers. Both end in `onBarPress` with the original row, so
 * the order of the rows has to be the same in each.
 */
import { useMemo } from 'react';
import { BARE_CATEGORY_AXIS } from '@/components/charts/axes';
import { readCategory, readValue, type ChartRow } from '@/components/charts/chartRows';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelView } from '@/components/qel/QelView';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { resolveColor, type ColorName } from '@/theme/colors';
import { Font, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';

/**
 * The two keys name the fields that hold a row's category and its amount, so the rows themselves
 * need no fixed shape.
 */
type Props<Row> = {
  data: readonly Row[];
  barColor: ColorName;
  width: number;
  height: number;
  xAxisDataKey: string;
  yAxisDataKey: string;
  onBarPress: (row: Row) => void;
};

/** Room for the amounts over the bars, and for the months under them. */
const [TOP, BOTTOM] = [20, 28];

/**
 * Generic so that `onBarPress` gets the caller's own row type; the cast on the export keeps that
 * through the memo wrapper.
 */
function BarChartBase<Row extends ChartRow>(props: Props<Row>) {
  const { data, barColor, width, height, xAxisDataKey, yAxisDataKey, onBarPress } = props;
  const theme = useTheme();
  const names = data.map((row) => readCategory(row, xAxisDataKey));
  const amounts = data.map((row) => formatCurrencyNoCents(readValue(row, yAxisDataKey)));

  // Rebuilt only when the rows, keys, colour or theme change. A missing amount is drawn as 0
  // rather than skipped, which keeps each bar's index equal to its row's.
  const option = useMemo(
    (): EChartOption => ({
      grid: { top: TOP, bottom: BOTTOM, left: 0, right: 0 },
      xAxis: {
        ...BARE_CATEGORY_AXIS,
        data: data.map((row) => readCategory(row, xAxisDataKey)),
        axisLabel: {
          color: theme.variables.color.content.secondary,
          fontFamily: Font.medium.fontFamily,
          fontSize: sizes.xsmall,
          fontWeight: 500,
        },
      },
      yAxis: { type: 'value', show: false },
      series: {
        type: 'bar',
        animation: false,
        color: resolveColor(barColor, theme),
        itemStyle: { borderRadius: 8 },
        emphasis: { disabled: true },
        data: data.map((row) => readValue(row, yAxisDataKey) ?? 0),
        label: {
          show: true,
          position: 'top',
          color: theme.variables.color.content.primary,
          fontFamily: Font.bold.fontFamily,
          fontSize: sizes.xxsmall,
          fontWeight: 600,
          // The value's type is wider than a number, hence the conversion before formatting.
          formatter: ({ value }) => formatCurrencyNoCents(Number(value)),
        },
      },
    }),
    [data, barColor, xAxisDataKey, yAxisDataKey, theme],
  );

  // The pressables split the width evenly, as the chart's columns do without side margins: 6 rows
  // in 300 get 50 each.
  return (
    <QelView style={{ width, height }}>
      {/* Under the drawing, which takes the pointer: these serve keyboards and screen readers. */}
      <QelView className="absolute inset-0 flex-row">
        {data.map((row, index) => (
          <QelPressable
            key={index}
            aria-label={`${names[index]}, ${amounts[index]}`}
            className="flex-1 rounded-xs"
            onPress={() => onBarPress(row)}
          />
        ))}
      </QelView>
      <EChart
        option={option}
        width={width}
        height={height}
        aria-label="Amounts of the last months"
        onClick={({ componentSubType, dataIndex }) => {
          // A click can come from something other than a bar, and its index may match no row, so
          // both are checked before reporting.
          const row = data[dataIndex];
          if (componentSubType === 'bar' && row) onBarPress(row);
        }}
      />
    </QelView>
  );
}

/** One bar for each row, with its amount over it. */
export const BarChart = deepMemo(BarChartBase) as typeof BarChartBase;
