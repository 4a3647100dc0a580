/*
 * Builds the ECharts option for a goal's timeline from its points, target and theme. The time
 * range and the value ticks are worked out first, since the axes, the left margin and the target
 * line depend on them. Savings, projection and spending then go through getLine, and the target
 * adds a level line and a mark on its date. The colors are exported separately so that a legend
 * can match the lines.
 */
import { estimateLabelWidth, getAxisLabelStyle, getValueAxis, getValueTicks } from '@/components/charts/axes';
import type { EChartOption, LineSeriesOption } from '@/components/charts/engine/types';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { rgba } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';
import { isNotNil, type Maybe } from '@common/lib/guards';
import {
  formatPeriod,
  getPeriodStarts,
  type TimelineGrouping,
  type TimelinePoint,
} from '@common/lib/savingsGoals/timeline';

/** A dot in two rings. */
const TARGET_GLYPH =
  'path://M6 0a6 6 0 1 0 0 12a6 6 0 1 0 0-12zM6 1a5 5 0 1 1 0 10a5 5 0 1 1 0-10zM6 2.5a3.5 3.5 0 1 0 0 7a3.5 3.5 0 1 0 0-7zM6 3.5a2.5 2.5 0 1 1 0 5a2.5 2.5 0 1 1 0-5zM6 5a1 1 0 1 0 0 2a1 1 0 1 0 0-2z';

/** As many as fit on a phone. */
const X_LABEL_COUNT = 3;

interface TimelineDrawing {
  points: readonly TimelinePoint[];
  grouping: TimelineGrouping;
  /**
   * Null, undefined and 0 leave out both the target line and its mark.
   */
  targetAmount: Maybe<number>;
  /** The end of the target date's day, in milliseconds. */
  targetTimestamp: number | undefined;
  showSpending: boolean;
}

export const getTimelineColors = ({ variables: { color } }: Theme) => ({
  savings: color.chart.incomeActive,
  savingsArea: color.chart.income,
  projection: color.content.secondary,
  projectionArea: color.border.secondary,
  spending: color.content.primary,
  target: color.chart.fill.purple,
});

/**
 * A gradient from top to bottom: x stays at 0 while y runs from 0 to 1. Opacity falls from 0.5 at
 * the top to 0.25 at 60% of the way and 0.1 at the bottom.
 */
function fadeDown(color: string) {
  const stops = [
    [0, 0.5],
    [0.6, 0.25],
    [1, 0.1],
  ] as const;
  const colorStops = stops.map(([offset, opacity]) => ({ offset, color: rgba(color, opacity) }));
  return { color: { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops } } as const;
}

function getLine(
  points: readonly TimelinePoint[],
  key: 'totalSavings' | 'projection' | 'totalSpending',
  color: string,
  areaColor = color,
): LineSeriesOption {
  // Points without this value are dropped, not drawn as 0, so a line covers just the stretch it
  // has values for. A real 0 stays. The fallback to 0 is there for the types, as the filter has
  // removed the nil values.
  const data = points.filter((point) => isNotNil(point[key])).map((point) => [point.timestamp, point[key] ?? 0]);
  return {
    type: 'line',
    data,
    color,
    silent: true,
    // One value makes no line.
    showSymbol: data.length === 1,
    symbol: 'circle',
    symbolSize: 6,
    lineStyle: { width: 2 },
    areaStyle: fadeDown(areaColor),
  };
}

export function getTimelineOption(
  { points, grouping, targetAmount, targetTimestamp, showSpending }: TimelineDrawing,
  theme: Theme,
): EChartOption {
  const colors = getTimelineColors(theme);
  // Without points the range starts at 0. A lone point at 1000 with no target gives 1000 to 1001,
  // while a target date after the last point stretches the axis to reach it.
  const first = points[0]?.timestamp ?? 0;
  // A single day still needs some width.
  const last = Math.max(points.at(-1)?.timestamp ?? 0, targetTimestamp ?? 0, first + 1);
  const labels = getPeriodStarts(first, last, grouping, X_LABEL_COUNT);
  // Hidden spending is left out here as well, or it could stretch the value axis for a line nobody
  // sees.
  const amounts = points.flatMap(({ totalSavings, totalSpending, projection }) => [
    totalSavings,
    projection,
    showSpending ? totalSpending : null,
  ]);
  // Zero and the target join the amounts, so the ticks take both into account even when the
  // savings are far from them.
  const ticks = getValueTicks([0, targetAmount, ...amounts].filter(isNotNil), formatCurrencyThousandsDecimal);

  // Shared by the level line and the mark. The line keeps the hidden symbol; the mark replaces it
  // with the glyph.
  const target: LineSeriesOption = { type: 'line', silent: true, color: colors.target, symbol: 'none' };

  // The left margin follows the width of the tick labels. The mark is 20 wide, so on the right
  // edge it reaches 10 past the plot, within the margin of 14. Savings and spending use the step
  // 'end', which holds an amount until the next point, while the projection slopes from point to
  // point. Later series are drawn over earlier ones, which puts the target's mark on top.
  return {
    animation: false,
    // The target's mark reaches beyond the plot.
    grid: { top: 14, right: 14, bottom: 26, left: estimateLabelWidth(ticks.labels) + 12 },
    xAxis: {
      type: 'value',
      min: first,
      max: last,
      axisLine: { show: false },
      axisTick: { show: false },
      splitLine: { show: false },
      axisLabel: {
        ...getAxisLabelStyle(theme),
        margin: 12,
        hideOverlap: true,
        customValues: labels,
        formatter: (timestamp: number) => formatPeriod(timestamp, grouping),
      },
    },
    yAxis: { ...getValueAxis(theme, ticks, formatCurrencyThousandsDecimal), axisTick: { show: false } },
    series: [
      ...(targetAmount
        ? [{ ...target, data: [first, last].map((x) => [x, targetAmount]), lineStyle: { width: 1 } }]
        : []),
      { ...getLine(points, 'totalSavings', colors.savings, colors.savingsArea), step: 'end' },
      {
        ...getLine(points, 'projection', colors.projection, colors.projectionArea),
        lineStyle: { width: 2, type: 'dashed' },
      },
      ...(showSpending ? [{ ...getLine(points, 'totalSpending', colors.spending), step: 'end' as const }] : []),
      ...(targetAmount && targetTimestamp
        ? [{ ...target, data: [[targetTimestamp, targetAmount]], symbol: TARGET_GLYPH, symbolSize: 20 }]
        : []),
    ],
  };
}
