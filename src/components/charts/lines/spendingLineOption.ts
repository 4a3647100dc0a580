import { isNotNil } from '@common/lib/guards';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { Theme } from '@/theme/Theme';
import { Font, sizes } from '@/theme/typography';
import { BARE_CATEGORY_AXIS, getAxisLabelStyle, getValueAxis, getValueTicks } from '../axes';
import type { EChartOption, LineSeriesOption } from '../engine/types';
import { pairLines, type LineOption } from './lineOptions';

/** One day of the period. `balance` is missing on days not yet reached. */
export type SpendingPoint = { balance?: number | null; previousBalance?: number | null };

export type SpendingLines = {
  data: readonly SpendingPoint[];
  /** In drawing order: the second line is shaded and carries the latest amount. */
  yDataKeys: readonly string[];
  lineOptions: readonly LineOption[];
  /** Takes the day's number, from "1". */
  formatXAxis?: (day: string) => string;
  formatYAxis?: (value: number) => string;
};

const DEFAULT_WIDTH = 4;
const EDGE_WIDTH = 1;

/** Those of a month, of a week and of a year. */
function getLabelledDays(dayCount: number) {
  if (dayCount <= 7) return ['1', '3', '5', '7'];
  return dayCount <= 31 ? ['1', '15', '30'] : ['1', '100', '200', '300'];
}

/** Room for the value labels: 36 points hold five characters. */
export function getLeftMargin(data: readonly SpendingPoint[], format: (value: number) => string) {
  const lengths = data.map(
    ({ balance, previousBalance }) => format(Math.max(balance ?? 0, previousBalance ?? 0)).length,
  );
  return 36 + 6 * (Math.max(5, ...lengths) - 5);
}

/** The last day that has an amount, and how its label stays inside the plot. */
export function getLatestPoint(data: readonly SpendingPoint[]) {
  const index = data.findLastIndex(({ balance }) => isNotNil(balance));
  if (index < 0) return undefined;
  const isAtStart = index < data.length / 10;
  const align = index > data.length / 2 ? 'right' : isAtStart ? 'left' : 'center';
  return { index, align, text: formatCurrency(data[index]?.balance) } as const;
}

export function getSpendingLineOption(
  { data, yDataKeys, lineOptions, formatXAxis = String, formatYAxis = String }: SpendingLines,
  theme: Theme,
): EChartOption {
  const latest = getLatestPoint(data);
  const labelledDays = getLabelledDays(data.length);
  const lines = pairLines(yDataKeys, lineOptions).map(([key, line]) => ({
    ...line,
    values: data.map((point) => (key === 'balance' ? point.balance : point.previousBalance) ?? null),
  }));
  const ticks = getValueTicks([0, ...lines.flatMap(({ values }) => values).filter(isNotNil)], formatYAxis);

  const latestMark = latest && {
    symbolSize: 9,
    label: {
      show: true,
      align: latest.align,
      // A text would be read as a template.
      formatter: () => latest.text,
      color: theme.variables.color.content.brand,
      fontSize: sizes.xsmall,
      fontFamily: Font.medium.fontFamily,
      // Keeps the amount legible where the other line runs behind it.
      backgroundColor: theme.variables.color.background.primary,
      borderRadius: 4,
      padding: [2, 3],
    },
  };

  const drawLine = (color: string, width: number): LineSeriesOption => ({
    type: 'line',
    color,
    silent: true,
    // The engine drops the label of a point whose symbol it does not draw.
    showAllSymbol: true,
    symbol: 'circle',
    symbolSize: 0,
    lineStyle: { width, cap: 'round', join: 'round' },
  });
  const series = lines.map(({ values, lineColor, strokeWidth }, position) => ({
    ...drawLine(lineColor, strokeWidth || DEFAULT_WIDTH),
    data: values.map((value, index) => (position === 1 && index === latest?.index ? { value, ...latestMark } : value)),
  }));
  // Behind all lines, so that none is dimmed by the area of another.
  const areas = lines.slice(1).map(({ values, lineColor }) => ({
    ...drawLine(lineColor, 0),
    z: 1,
    areaStyle: { opacity: 0.25 },
    data: values,
  }));
  const edges = lines.flatMap(({ values, edgeColor, strokeWidth }) =>
    edgeColor ? { ...drawLine(edgeColor, (strokeWidth || DEFAULT_WIDTH) + 2 * EDGE_WIDTH), z: 1, data: values } : [],
  );

  return {
    // The engine widens these margins where a label needs it.
    grid: { top: 18, right: 6, bottom: 26, left: getLeftMargin(data, formatYAxis) },
    xAxis: {
      ...BARE_CATEGORY_AXIS,
      boundaryGap: false,
      data: data.map((_, index) => String(index + 1)),
      axisLabel: {
        ...getAxisLabelStyle(theme),
        margin: 12,
        hideOverlap: true,
        interval: (_, day) => labelledDays.includes(day),
        formatter: (day: string) => formatXAxis(day),
      },
    },
    yAxis: getValueAxis(theme, ticks, formatYAxis),
    series: [...series, ...areas, ...edges],
  };
}
