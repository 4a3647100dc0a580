/*
 * Lays out bar charts for a picture, which can't be scrolled. `layOutStillBars` works out how many
 * bars fit the width, keeps that many rows from the end of the data, and returns them with the
 * grid and axes. The caller draws its series from `visible`, so that bars and date labels stay in
 * step.
 */
import type { EChartOption } from '@/components/charts/EChart';
import type { BarSeriesOption } from '@/components/charts/engine/types';
import { getMaxVisibleBars, getTrailingBarRange } from '@/components/charts/scrollingBars/barGeometry';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import type { Theme } from '@/theme/Theme';
import { radiusPx, spacePx } from '@/theme/tokens';
import { Font, sizes } from '@/theme/typography';
import type { Timeframe } from '@common/generated/graphql';
import { formatDateForTimeframe } from '@common/lib/dates';

const VALUE_LABELS_WIDTH = 56;

/** How the bars of a shared picture stand and look. */
export const STILL_BARS: BarSeriesOption & { type: 'bar' } = {
  type: 'bar',
  barGap: '10%',
  barCategoryGap: '30%',
  itemStyle: { borderRadius: [radiusPx.xs, radiusPx.xs, 0, 0] },
};

/** The newest periods that fit a picture's width, and its frame and axes. */
export function layOutStillBars<Row>({
  data,
  getDate,
  timeframe,
  width,
  bottom,
  hideAmounts,
  theme,
}: {
  /**
   * Must run from oldest to newest, because the rows are taken from the end.
   */
  data: readonly Row[];
  getDate: (row: Row) => string;
  timeframe: Timeframe;
  width: number;
  /** The room under the plot. */
  bottom: number;
  hideAmounts: boolean;
  theme: Theme;
}) {
  const { chart } = theme.variables.color;
  // Without value labels the plot starts at the plain margin, which leaves more width for bars.
  const left = hideAmounts ? spacePx.default : VALUE_LABELS_WIDTH;
  // Takes off the same left and right margins as the grid below. If they differed, the count would
  // not suit the plot's real width.
  const maxBars = getMaxVisibleBars({ plotWidthPx: width - left - spacePx.default });
  const { start, end } = getTrailingBarRange({ dataLength: data.length, maxBars });
  const visible = data.slice(start, end);
  const axisLabel = { ...Font.bold, color: chart.label, fontSize: sizes.xxsmall };

  return {
    visible,
    frame: {
      animation: false,
      grid: { top: spacePx.lg, bottom, left, right: spacePx.default },
      xAxis: {
        type: 'category',
        data: visible.map((row) => formatDateForTimeframe(getDate(row), timeframe, 'short')),
        axisLabel,
        axisTick: { show: false },
        axisLine: { onZero: false, lineStyle: { color: chart.axis } },
      },
      yAxis: {
        type: 'value',
        axisLine: { show: false },
        axisLabel: {
          ...axisLabel,
          show: !hideAmounts,
          // Wrapped so that the formatter gets the value alone, as ECharts also passes an index.
          formatter: (value: number) => formatCurrencyThousandsDecimal(value),
        },
        splitLine: { lineStyle: { color: chart.axis } },
      },
    } satisfies EChartOption,
  };
}
