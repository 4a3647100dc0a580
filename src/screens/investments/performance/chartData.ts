import { DateTime } from 'luxon';

import type { Maybe } from '@common/lib/guards';
import { DATE_RANGE_SHORTCUTS } from '@common/lib/investments/filters';

export interface ChartPoint {
  date: string;
  value: number;
  /** 5.3 means 5.3%. */
  returnPercent: number | null;
  benchmarkReturnPercent?: number | null;
  benchmarkValue?: number;
}

const numberOrNull = (value: number | null) => (Number.isFinite(value) ? value : null);

/** For a range that is drawn by the week, the last point of each ISO week. */
function formatChartDataBasedOnTimePeriod(points: readonly ChartPoint[], dateRangeShortcut: Maybe<number>) {
  if (DATE_RANGE_SHORTCUTS[dateRangeShortcut ?? -1]?.chartDisplayInterval !== 'weeks') return points;
  const byWeek = new Map(
    points.map((point) => {
      const { weekYear, weekNumber } = DateTime.fromISO(point.date);
      return [`${weekYear}-${weekNumber}`, point];
    }),
  );
  return [...byWeek.values()];
}

/** The points to draw. The server charts both series on the same days, so they are paired by position. */
export function historicalPerformanceQueryToLineChartDataAdapter(
  dateRangeShortcut: Maybe<number>,
  chart: Maybe<readonly ChartPoint[]>,
  benchmarkChart?: Maybe<readonly ChartPoint[]>,
): readonly ChartPoint[] {
  const points = formatChartDataBasedOnTimePeriod(chart ?? [], dateRangeShortcut);
  if (!benchmarkChart) return points;

  const benchmarkPoints = formatChartDataBasedOnTimePeriod(benchmarkChart, dateRangeShortcut);
  return points.flatMap(({ date, value, returnPercent }, index) => {
    const benchmark = benchmarkPoints[index];
    if (!benchmark) return [];
    return {
      date,
      value,
      returnPercent: numberOrNull(returnPercent),
      benchmarkReturnPercent: numberOrNull(benchmark.returnPercent),
      benchmarkValue: benchmark.value,
    };
  });
}
