/*
 * Puts the performance header, the line chart and the range picker together and holds the state
 * they share. The date range and benchmark live in the investment filters, so picking a range
 * writes there and comes back as new props and points. The scrubbed date is local: the chart sets
 * it, the header reads the point and the history up to it, and the end of the scrub clears it.
 * Both series are merged into one list of points before anything is drawn.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import { DATE_RANGE_SHORTCUTS } from '@common/lib/investments/filters';
import { trackChangeDateRangePerformanceChart } from '../analytics';
import { useInvestmentsFilters } from '../filters/useInvestmentsFilters';
import { historicalPerformanceQueryToLineChartDataAdapter, type ChartPoint } from './chartData';
import { getLineColors } from './lineColors';
import { PerformanceChartHeader } from './PerformanceChartHeader';
import { PortfolioPerformance } from './PortfolioPerformance';
import { TimeframePicker } from './TimeframePicker';

const CHART_HEIGHT = 180;
/**
 * Mapped in order from the shortcuts, so a position in the picker is also the `dateRangeShortcut`
 * that the filters store.
 */
const RANGE_LABELS = DATE_RANGE_SHORTCUTS.map(({ title }) => title);

interface Props {
  performance: { totalValue: number | undefined; historicalChart: Maybe<readonly ChartPoint[]> };
  /** The first day of which a price is known, unless all are. */
  pricedSince?: Maybe<string>;
  benchmarkPerformanceData?: Maybe<readonly ChartPoint[]>;
  customTitle?: Maybe<string>;
  valueLabel?: Maybe<string>;
  isLoading?: boolean;
}

/** The return of a portfolio or a security over the investment filters' date range, beside their benchmark's. */
export function PerformanceChart({ performance, benchmarkPerformanceData, isLoading, ...texts }: Props) {
  const theme = useTheme();
  const { activeFilters, partialUpdateFilters } = useInvestmentsFilters();
  const { dateRangeShortcut, selectedBenchmark } = activeFilters;
  // A date rather than an index, because the points can be replaced while it is set. If the date
  // is gone from the new ones, the chart counts as not scrubbed.
  const [scrubbedDate, setScrubbedDate] = useState<string>();

  // Each scrubbed date renders this component again. The memo keeps the array identical, so the
  // chart below doesn't rebuild its option from it.
  const points = useMemo(
    () =>
      historicalPerformanceQueryToLineChartDataAdapter(
        dateRangeShortcut,
        performance.historicalChart,
        benchmarkPerformanceData,
      ),
    [dateRangeShortcut, performance.historicalChart, benchmarkPerformanceData],
  );
  // The order matters: the chart takes the first entry for the own line and the second for the
  // benchmark's.
  const lineOptions = useMemo(() => {
    const { own, benchmark } = getLineColors(theme);
    return [
      { lineColor: own, strokeWidth: 3 },
      { lineColor: benchmark, strokeWidth: 2 },
    ];
  }, [theme]);
  // It is -1 when nothing is scrubbed, and `points[-1]` is then undefined, as the header expects.
  // At index 2 the header gets the first three points, so the last of them is the scrubbed one.
  const scrubbedIndex = points.findIndex(({ date }) => date === scrubbedDate);

  // Pressing the active range again neither writes the filters nor counts as a change in the
  // analytics.
  function changeRange(index: number) {
    if (index === dateRangeShortcut) return;
    partialUpdateFilters({ dateRangeShortcut: index });
    trackChangeDateRangePerformanceChart(DATE_RANGE_SHORTCUTS[index]?.longTitle);
  }

  return (
    <View>
      <PerformanceChartHeader
        chartData={scrubbedIndex < 0 ? points : points.slice(0, scrubbedIndex + 1)}
        selectedPoint={points[scrubbedIndex]}
        // A benchmark whose history failed to load has no line to explain.
        selectedBenchmark={benchmarkPerformanceData || isLoading ? selectedBenchmark : undefined}
        currentDateRangeShortcut={dateRangeShortcut}
        totalValue={performance.totalValue}
        {...texts}
      />
      <PortfolioPerformance
        data={points}
        height={CHART_HEIGHT}
        lineOptions={lineOptions}
        showSpinner={isLoading}
        onActivated={({ date }) => setScrubbedDate(date)}
        onSwipeEnd={() => setScrubbedDate(undefined)}
      />
      <TimeframePicker options={RANGE_LABELS} value={dateRangeShortcut} onChange={changeRange} />
    </View>
  );
}
