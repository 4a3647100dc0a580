/*
 * Shows the title, the value and the returns above the performance chart. `getTexts` chooses the
 * title and timeframe: the whole range at rest, or the span up to the selected point during a
 * scrub. The returns come from the last entry of `chartData`, so the caller must cut the list at
 * the selected point for the texts and figures to agree. With a benchmark there are two rows, each
 * with a dot in its line's color; without one there is a single unnamed row.
 */
import { View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentTwoDecimals } from '@/lib/privacy/formatNumbers';
import { useTheme } from '@/theme/useTheme';
import { formatISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { describeDateRange, type BenchmarkOption } from '@common/lib/investments/filters';
import { PERCENT_TO_DECIMAL } from '@common/lib/percent';
import type { ChartPoint } from './chartData';
import { Subtitle, Title } from './headerTexts';
import { getLineColors } from './lineColors';

const DEFAULT_TITLE = 'Your portfolio';
const SHORT_DATE = 'MMM d, yyyy';
const LONG_DATE = 'MMMM d, yyyy';

interface Props {
  /** The returns shown are those of its last point. */
  chartData: readonly ChartPoint[];
  /**
   * While undefined, "--" is shown, even if a point is selected.
   */
  totalValue: Maybe<number>;
  currentDateRangeShortcut?: number;
  /** The first day of which a price is known, unless all are. */
  pricedSince?: Maybe<string>;
  selectedPoint?: ChartPoint;
  selectedBenchmark?: Maybe<BenchmarkOption>;
  /**
   * Titles the header at rest. With a benchmark it also names the own row.
   */
  customTitle?: Maybe<string>;
  valueLabel?: Maybe<string>;
}

/**
 * Called twice, the second time with `pricedSince` set to null, so that the benchmark's timeframe
 * isn't shortened by a security whose prices start late.
 */
function getTexts({
  chartData: [first],
  selectedPoint,
  selectedBenchmark,
  customTitle,
  currentDateRangeShortcut,
  pricedSince,
}: Props) {
  if (!selectedPoint || !first) {
    return {
      title: customTitle || DEFAULT_TITLE,
      timeframe: describeDateRange(currentDateRangeShortcut, pricedSince),
    };
  }
  // ISO dates sort as text in the order of time, so plain comparison works. With a first point on
  // 2024-01-01, prices since 2024-03-01 and a selected point on 2024-06-01, the span starts on Mar
  // 1, 2024. If the selected point is on or before the first priced day, it starts at the first
  // point, so it never runs backwards.
  const isPricedLater = pricedSince && pricedSince > first.date && pricedSince < selectedPoint.date;
  const start = isPricedLater ? pricedSince : first.date;
  const span = `${formatISODate(start, SHORT_DATE)} - ${formatISODate(selectedPoint.date, SHORT_DATE)}`;
  // With a benchmark the span moves into the title and `timeframe` stays undefined, so it isn't
  // repeated in both rows.
  return selectedBenchmark ? { title: span } : { title: formatISODate(selectedPoint.date, LONG_DATE), timeframe: span };
}

/** The line's dot leaves no room for an arrow, so the sign tells a gain from a loss. */
const formatReturn = (fraction: number) => formatPercentTwoDecimals(fraction, { showPlus: true });

export function PerformanceChartHeader(props: Props) {
  const { chartData, totalValue, selectedPoint, selectedBenchmark, customTitle, valueLabel } = props;
  const theme = useTheme();
  const colors = getLineColors(theme);
  const { title, timeframe } = getTexts(props);
  // A benchmark's prices are known of every day.
  const benchmarkTexts = getTexts({ ...props, pricedSince: null });
  // Undefined for an empty chart. Neither row is drawn then, and the box around them keeps its
  // minimum height.
  const last = chartData.at(-1);

  // Points hold percents and the formatter takes a fraction, hence the conversion. Null and
  // undefined both show as zero, but undefined also hides the timeframe, while null, a return that
  // isn't a finite number, keeps it.
  const drawReturn = (name: string, percent: Maybe<number>, dotColor: string, span = timeframe) => (
    <TimeframeTrendIndicator
      customTitle={name}
      percentChange={(percent ?? 0) * PERCENT_TO_DECIMAL}
      percentFormatter={formatReturn}
      // The percentage would push it aside as it arrives.
      timeframeDisplay={percent === undefined ? undefined : span}
      showDot={!!selectedBenchmark}
      dotColor={dotColor}
      timeframeTitleStyle={{ color: theme.variables.color.content.primary }}
    />
  );

  return (
    <View className="px-default pt-default">
      <Title>{title}</Title>
      {!!valueLabel && (
        <QelText weight="medium" numberOfLines={1} className="mb-2xs">
          {valueLabel}
        </QelText>
      )}
      <Subtitle>{totalValue === undefined ? '--' : formatCurrency(selectedPoint?.value ?? totalValue)}</Subtitle>
      {/* Keeps room for both lines, so that the chart doesn't jump when they arrive. */}
      <View className="min-h-10 gap-2xs">
        {last && drawReturn(selectedBenchmark ? customTitle || DEFAULT_TITLE : '', last.returnPercent, colors.own)}
        {last &&
          selectedBenchmark &&
          drawReturn(selectedBenchmark.label, last.benchmarkReturnPercent, colors.benchmark, benchmarkTexts.timeframe)}
      </View>
    </View>
  );
}
