/*
 * Turns chart points into an ECharts option: months along the bottom, scores up the side, and a
 * line series for each band. A series reads its own band's key from the points, and a point
 * without that key gives null, which leaves a gap in the line. Masking is settled while the option
 * is built, in the axis labels and the line colours.
 */
import { BARE_CATEGORY_AXIS } from '@/components/charts/axes';
import type { EChartOption, LineSeriesOption } from '@/components/charts/engine/types';
import { shouldMaskValues } from '@/lib/privacy/formatMasks';
import { maskScore } from '@/lib/privacy/maskLabels';
import type { Theme } from '@/theme/Theme';
import { Font, sizes } from '@/theme/typography';
import type { CreditScorePoint } from './chartData';
import { CREDIT_SCORE_SEGMENTS } from '@common/rules/creditScores';

const MARGIN = 16;
/**
 * Added beyond both ends, so that even a flat line has some height to sit in: 700 alone gives 690
 * to 710.
 */
const AXIS_ROOM = 10;
const COMPACT_STEP = 50;

/**
 * The compact chart rounds outwards to steps of 50 before the room is added: scores from 705 to
 * 762 give 690 to 810. At full size the same scores give 695 to 772.
 */
export function getScoreBounds(points: readonly CreditScorePoint[], isCompact: boolean) {
  // A missing score counts as 0 and pulls the lower end down to -10. Without points the bounds are
  // infinite, but the chart component renders nothing in that case.
  const scores = points.map(({ score }) => score ?? 0);
  const step = isCompact ? COMPACT_STEP : 1;
  return {
    min: Math.floor(Math.min(...scores) / step) * step - AXIS_ROOM,
    max: Math.ceil(Math.max(...scores) / step) * step + AXIS_ROOM,
  };
}

/** One line for each band, in its colour. */
export function getScoreChartOption(
  points: readonly CreditScorePoint[],
  isCompact: boolean,
  { variables: { color } }: Theme,
): EChartOption {
  const label = { color: color.content.secondary, fontSize: sizes.xsmall };
  return {
    // The labels stay within the margin.
    grid: { top: MARGIN, right: MARGIN, bottom: MARGIN, left: MARGIN, outerBoundsMode: 'same' },
    xAxis: {
      ...BARE_CATEGORY_AXIS,
      data: points.map(({ formattedDate }) => formattedDate),
      axisLabel: { ...label, fontFamily: Font.medium.fontFamily, fontWeight: 500, hideOverlap: true },
    },
    yAxis: {
      type: 'value',
      ...getScoreBounds(points, isCompact),
      splitNumber: 4,
      axisLine: { show: false },
      axisTick: { show: false },
      // The ends are no round figures.
      axisLabel: {
        ...label,
        showMinLabel: false,
        showMaxLabel: false,
        hideOverlap: true,
        // Keeps labels apart that would touch.
        lineHeight: 14,
        // Hands on the value alone, as ECharts also passes an index.
        formatter: (value: number) => maskScore(value),
      },
      splitLine: {
        showMinLine: false,
        showMaxLine: false,
        lineStyle: { color: color.divider.primary, type: 'solid' },
      },
    },
    series: CREDIT_SCORE_SEGMENTS.map(({ key }): LineSeriesOption => ({
      type: 'line',
      color: shouldMaskValues() ? color.content.secondary : color.creditScore.line[key],
      silent: true,
      showSymbol: false,
      lineStyle: { width: 4, cap: 'round', join: 'round' },
      data: points.map((point) => point[key] ?? null),
    })),
  };
}
