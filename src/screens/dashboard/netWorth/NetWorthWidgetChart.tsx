/*
 * Turns balance snapshots into the chart's data and hands them to SnapshotsChart with a fixed
 * height and a line colour from the theme. The loading flag and the scrub callbacks pass through
 * unchanged.
 */
import { useMemo } from 'react';
import { SnapshotsChart } from '@/screens/accounts/shared/SnapshotsChart';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { getSnapshotDataForSnapshotGraph, type DateRange, type SnapshotPoint } from '@common/lib/accounts/dateRanges';

const CHART_HEIGHT = 172;

interface Props {
  aggregateSnapshots: readonly SnapshotPoint[];
  isLoading: boolean;
  isAsset: boolean;
  selectedDateRange: DateRange;
  onScrub: (date: unknown, balance: number) => void;
  onScrubEnd: () => void;
}

export function NetWorthWidgetChart({ aggregateSnapshots, selectedDateRange, ...props }: Props) {
  const theme = useTheme();
  // Read without taking it out of props, because the spread below passes it on to the chart too.
  const { isAsset } = props;
  // Converted again only for other snapshots or another isAsset, not for a new theme or range.
  const { data } = useMemo(
    () => getSnapshotDataForSnapshotGraph(aggregateSnapshots, isAsset),
    [aggregateSnapshots, isAsset],
  );

  return (
    <SnapshotsChart
      {...props}
      hideTimePeriods
      showAllTimePeriods
      snapshots={data}
      timePeriod={selectedDateRange}
      chartHeight={CHART_HEIGHT}
      lineColor={resolveColor('blue9', theme)}
    />
  );
}
