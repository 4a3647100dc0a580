/*
 * Turns rows and field names into an option for the chart engine, plus the margins and names that
 * the pressable columns need. Each row is first reduced to its amounts, the two ends of its bar
 * and its texts. Ticks and margins follow from those, and the room left between the margins
 * decides which labels show. The series are built last: one of bars for each field, and a line for
 * the totals if they are asked for.
 */
import { sum } from 'es-toolkit';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import type { Theme } from '@/theme/Theme';
import { Font } from '@/theme/typography';
import {
  BARE_CATEGORY_AXIS,
  estimateLabelWidth,
  getAxisLabelStyle,
  getValueAxis,
  getValueTicks,
  thinLabels,
} from '../axes';
import { readCategory, readValue, type ChartRow } from '../chartRows';
import type { BarSeriesOption, EChartOption, LineSeriesOption } from '../engine/types';

export type BarDataKey = { name: string; color: string };

export type StackedBars = {
  data: readonly ChartRow[];
  xDataKey: string;
  /** The fields to stack, outwards from the zero line. */
  barDataKeys: readonly BarDataKey[];
  /** The field that is written above each bar, as far as there is room. */
  totalDataKey?: string;
  /**
   * Gets the row's category as text. Its result is both the axis label and the start of the spoken
   * name.
   */
  formatXAxis?: (x: string) => string;
  /** -1 for none. */
  activeBarIndex?: number;
  showSplitLine?: boolean;
  /** Sets a row's amounts side by side. Leave `totalDataKey` out then. */
  isGrouped?: boolean;
  /**
   * Used for the ticks, the totals and the spoken names alike.
   */
  formatValue?: (value: number) => string;
};

const CORNER_RADIUS = 3;
const INACTIVE_OPACITY = 0.7;

/** The engine's option for stacked bars, with the plot's margins and a spoken name for each bar. */
export function layOutStackedBars(
  {
    data,
    xDataKey,
    barDataKeys,
    totalDataKey,
    formatXAxis = String,
    activeBarIndex = -1,
    showSplitLine = false,
    isGrouped = false,
    formatValue = formatCurrencyThousandsDecimal,
  }: StackedBars,
  width: number,
  theme: Theme,
) {
  // How far a row goes on one side of zero. Amounts of 30 and 20 reach 50 when stacked but 30 side
  // by side. The 0 keeps a side without amounts from becoming infinite.
  const reach = (values: number[], furthest: (...amounts: number[]) => number) =>
    isGrouped ? furthest(0, ...values) : sum(values);

  const bars = data.map((row) => {
    const values = barDataKeys.map(({ name }) => readValue(row, name) ?? 0);
    // A missing total stays null and is written as nothing, whereas a total of 0 is written out.
    // Missing amounts, above, count as 0.
    const total = totalDataKey ? readValue(row, totalDataKey) : null;
    return {
      values,
      top: reach(
        values.filter((value) => value > 0),
        Math.max,
      ),
      bottom: reach(
        values.filter((value) => value < 0),
        Math.min,
      ),
      label: formatXAxis(readCategory(row, xDataKey)),
      totalText: total === null ? '' : formatValue(total),
    };
  });

  // Zero is always among the values, so the bars have a line to stand on. With ends at 50 and -10
  // the first step tried is 20, and the axis runs from -20 to 60.
  const ticks = getValueTicks([0, ...bars.flatMap(({ top, bottom }) => [top, bottom])], formatValue);
  const texts = bars.flatMap(({ label, totalText }) => [label, totalText]);
  const left = estimateLabelWidth(ticks.labels) + 12;
  // The last label is centred on its bar and may be wider than it.
  const right = Math.max(0, (estimateLabelWidth(texts) - (width - left) / Math.max(1, bars.length)) / 2) + 4;
  // If the widest text takes 60 and a slot is 40, `right` is 14: half of what sticks out, plus 4.
  // Totals need the higher top margin.
  const grid = { top: totalDataKey ? 22 : 10, right, bottom: 26, left };

  const hasActiveBar = activeBarIndex >= 0;
  // The largest total is the one that people look for.
  const tops = bars.map(({ top }) => top);
  // Among equal tops the first one counts.
  const tallestIndex = tops.indexOf(Math.max(...tops));
  // The anchor is always labelled: the active bar, else the tallest if totals are shown, else the
  // last. With 33 wide texts, a gap of 10 and slots of 20, every third label shows. Axis labels
  // and totals share this, so they appear on the same bars.
  const isLabelled = thinLabels(
    texts,
    (width - left - right) / bars.length,
    hasActiveBar ? activeBarIndex : totalDataKey ? tallestIndex : bars.length - 1,
  );
  const getInk = (index?: number) => theme.variables.color.content[index === activeBarIndex ? 'primary' : 'secondary'];

  // One series for each key, in the same order, so a clicked series index is also the position in
  // `barDataKeys`.
  const segments = barDataKeys.map(({ name, color }, position): BarSeriesOption => ({
    type: 'bar',
    name,
    color,
    stack: isGrouped ? undefined : 'total',
    barMaxWidth: 40,
    barCategoryGap: '30%',
    emphasis: { disabled: true },
    data: bars.map(({ values }, index) => {
      // Only the outermost segment on each side of zero is rounded. For 30, 20 and -10 that is the
      // top of the second and the bottom of the third. Side by side, each amount other than 0 has
      // an end of its own.
      const isEnd = (sign: 1 | -1) =>
        isGrouped ? (values[position] ?? 0) * sign > 0 : position === values.findLastIndex((value) => value * sign > 0);
      const top = isEnd(1) ? CORNER_RADIUS : 0;
      const bottom = isEnd(-1) ? CORNER_RADIUS : 0;
      // Without an active bar none is dimmed.
      const opacity = hasActiveBar && index !== activeBarIndex ? INACTIVE_OPACITY : 1;
      return { value: values[position], itemStyle: { opacity, borderRadius: [top, top, bottom, bottom] } };
    }),
  }));

  // An unseen line along the tops of the bars carries the totals.
  const totals: LineSeriesOption = {
    type: 'line',
    silent: true,
    showAllSymbol: true,
    symbolSize: 0,
    lineStyle: { width: 0 },
    label: { ...getAxisLabelStyle(theme), fontFamily: Font.medium.fontFamily },
    data: bars.map(({ top, totalText }, index) => ({
      value: top,
      label: { show: isLabelled(index), color: getInk(index), formatter: () => totalText },
    })),
  };

  // The totals come after the segments, so that they don't shift the series indexes that clicks
  // report.
  const option: EChartOption = {
    grid,
    xAxis: {
      ...BARE_CATEGORY_AXIS,
      data: bars.map(({ label }, index) => ({ value: label, textStyle: { color: getInk(index) } })),
      axisLabel: { ...getAxisLabelStyle(theme), margin: 12, interval: isLabelled },
    },
    yAxis: getValueAxis(theme, ticks, formatValue, showSplitLine),
    series: totalDataKey ? [...segments, totals] : segments,
  };

  // Each bar gets a name, even where its drawn label was thinned out.
  return { option, grid, names: bars.map(({ label, totalText }) => (totalText ? `${label}, ${totalText}` : label)) };
}
