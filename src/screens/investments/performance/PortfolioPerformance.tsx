/*
 * Draws the own and the benchmark's returns as two lines over a shared date axis and reports
 * scrubbing in terms of points. `buildOption` turns the data, line styles and theme into a chart
 * option, and the component memoises it. The chart speaks in indexes, which are looked up in
 * `data` before they reach the caller or the spoken description. Without data no chart is mounted,
 * but the box keeps its height and can still show the spinner.
 */
import { useMemo } from 'react';
import { View, type ViewProps } from 'react-native';
import { BARE_CATEGORY_AXIS, getAxisLabelStyle } from '@/components/charts/axes';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import type { LineOption } from '@/components/charts/lines/lineOptions';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { rgba } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import type { ChartPoint } from './chartData';

/**
 * The position ties each series to its entry in `lineOptions` and to its layer: the own line gets
 * z 4, the benchmark's 3.
 */
const SERIES_KEYS = ['returnPercent', 'benchmarkReturnPercent'] as const;

interface Props {
  data: readonly ChartPoint[];
  height: number;
  /** For the own line and the benchmark's. Memoise it, like `data`. */
  lineOptions?: readonly LineOption[];
  showSpinner?: boolean;
  onActivated?: (point: ChartPoint) => void;
  onSwipeStart?: () => void;
  onSwipeEnd?: () => void;
}

/**
 * The vertical axis is stretched to include zero, since the dashed "0%" line is the horizontal
 * axis itself. Returns from 2 to 8 are drawn from 0 to 8, and returns from -3 to -1 from -3 to 0.
 * Points without a return become null, which leaves a gap instead of a false zero.
 */
function buildOption(data: Props['data'], lineOptions: Props['lineOptions'], theme: Theme): EChartOption {
  return {
    animation: false,
    grid: { top: 10, bottom: 10, left: 40, right: 16, outerBoundsMode: 'none' },
    xAxis: {
      ...BARE_CATEGORY_AXIS,
      data: data.map(({ date }) => date),
      boundaryGap: false,
      axisLabel: { show: false },
      axisLine: {
        onZero: true,
        lineStyle: { type: [4, 5], width: 1, color: rgba(theme.variables.color.content.secondary, 0.5) },
      },
      name: '0%',
      nameLocation: 'start',
      nameGap: 6,
      nameTextStyle: { ...getAxisLabelStyle(theme), verticalAlign: 'middle' },
    },
    yAxis: { type: 'value', show: false, min: ({ min }) => Math.min(0, min), max: ({ max }) => Math.max(0, max) },
    series: SERIES_KEYS.map((key, index) => ({
      type: 'line',
      silent: true,
      showSymbol: false,
      // The own line lies on top.
      z: 4 - index,
      data: data.map((point) => point[key] ?? null),
      lineStyle: {
        color: lineOptions?.[index]?.lineColor,
        width: lineOptions?.[index]?.strokeWidth ?? 4,
        cap: 'round',
        join: 'round',
      },
    })),
  };
}

/**
 * Gives the date and the money value, although the lines show percents. An index without a point
 * gives an empty text.
 */
const describePoint = (point?: ChartPoint) =>
  point ? `${isoDateToAbbreviatedMonthDayAndYear(point.date)}, ${formatCurrency(point.value)}` : '';

// A pager around the chart would take a scrub with the mouse for a swipe.
const keepFromPager: ViewProps['onPointerDown'] = (event) => event.stopPropagation();

/** Returns in percent as lines around zero, which can be scrubbed. */
export function PortfolioPerformance({
  data,
  height,
  lineOptions,
  showSpinner,
  onActivated,
  onSwipeStart,
  onSwipeEnd,
}: Props) {
  const theme = useTheme();
  // Scrubbing makes the parent render again for each new date. While `data`, `lineOptions` and the
  // theme keep their identity, the chart gets the same option object.
  const option = useMemo(() => buildOption(data, lineOptions, theme), [data, lineOptions, theme]);

  return (
    <View style={{ height }} onPointerDown={keepFromPager}>
      {data.length > 0 && (
        <EChart
          aria-label="Performance"
          option={option}
          height={height}
          scrubbing={{
            // Guards against an index that has no point, so `onActivated` can rely on getting one.
            onScrub: (index) => data[index] && onActivated?.(data[index]),
            describePoint: (index) => describePoint(data[index]),
            onScrubStart: onSwipeStart,
            onScrubEnd: onSwipeEnd,
          }}
        />
      )}
      {showSpinner && (
        <View className="absolute inset-0 items-center justify-center">
          <QelSpinner />
        </View>
      )}
    </View>
  );
}
