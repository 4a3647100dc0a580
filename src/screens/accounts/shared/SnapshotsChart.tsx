/*
 * Shows a balance history as a header with the change, a line to drag along and a row of periods.
 * Snapshots become points for the line, while the first and last snapshot feed the header.
 * Dragging updates the header through a ref and tells the parent through `onScrub`; letting go
 * resets it. The period is either controlled by the parent or kept here as an index. The chart
 * doesn't cut the snapshots to the period: a parent that wants another span has to pass other
 * snapshots.
 */
import { DateTime } from 'luxon';
import { useMemo, useRef, useState, type ReactNode } from 'react';
import { useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { getVerticalRange, type LinePoint } from '@/components/charts/lines/slideLine';
import { SlideLineChart } from '@/components/charts/lines/SlideLineChart';
import {
  TimeframeTrendIndicator,
  type TimeframeTrendIndicatorHandle,
} from '@/components/charts/trend/TimeframeTrendIndicator';
import { Empty } from '@/components/kit/feedback/Empty';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercent } from '@/lib/privacy/formatNumbers';
import { cn } from '@/theme/classNames';
import type { BaseTheme } from '@/theme/Theme';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import {
  getAvailableTimePeriodsForDateRanges,
  getDateRanges,
  type DateRange,
  type SnapshotPoint,
} from '@common/lib/accounts/dateRanges';
import { parseISODate } from '@common/lib/dates';
import { getAccountColor } from './accountLook';

interface SnapshotsChartProps {
  /** Oldest first. */
  snapshots: readonly SnapshotPoint[];
  /**
   * Of the line's area only; the header and the row of periods add their own height.
   */
  chartHeight?: number;
  /** Picks the line's colour when `lineColor` doesn't. */
  accountTypeName?: string;
  /**
   * Puts a skeleton in place of the line and makes the header invisible, though it still takes up
   * its space.
   */
  isLoading?: boolean;
  isAsset?: boolean;
  lineColor?: string;
  hideTimePeriods?: boolean;
  /** Also offers the periods that the snapshots don't cover. */
  showAllTimePeriods?: boolean;
  /** Without it the chart keeps the choice itself. */
  timePeriod?: DateRange;
  /**
   * Once given, it receives the choice and the chart's own index no longer changes, so the parent
   * has to pass the new `timePeriod` back.
   */
  onChangeTimePeriod?: (range: DateRange) => void;
  /**
   * Gets the day and balance of the point under the finger, as the finger moves.
   */
  onScrub?: (date: DateTime, balance: number) => void;
  onScrubEnd?: () => void;
  style?: StyleProp<ViewStyle>;
  headerStyle?: StyleProp<ViewStyle>;
  /** Of the line, which otherwise reaches both edges. */
  lineClassName?: string;
  trendIndicatorSuffix?: ReactNode;
}

const PERIOD_ROW = { justifyContent: 'space-between' } as const;
const PERIOD = { height: 28, maxWidth: 64 };
/** On a narrower screen, only the day under the finger has room beside the change. The axis tells the first one. */
const MIN_WIDTH_FOR_RANGE = 375;
const NO_MARGIN = { marginTop: 0, marginBottom: 0 };

const getAvailableTimePeriods = (snapshots: readonly SnapshotPoint[]) =>
  getAvailableTimePeriodsForDateRanges(getDateRanges())(snapshots);

/**
 * An explicit colour wins over the account type's, and that over the sign of the latest balance.
 */
function getLineColor(
  { lineColor, accountTypeName, snapshots }: Pick<SnapshotsChartProps, 'lineColor' | 'accountTypeName' | 'snapshots'>,
  theme: BaseTheme,
) {
  if (lineColor) return lineColor;
  if (accountTypeName) return getAccountColor(accountTypeName.toLowerCase(), theme);
  // A last balance of -20 gives red; 0 gives green, and so does an empty history.
  return (snapshots.at(-1)?.balance ?? 0) < 0 ? theme.color.red9 : theme.color.green9;
}

/** Short, since it stands beside the change of that time: "Nov 28 - Dec 15", or "Dec 28 ’24 - Jan 15 ’25". */
const formatDays = (days: readonly DateTime[]) =>
  days
    .map((day) => day.toFormat(day.hasSame(DateTime.now(), 'year') ? 'MMM d' : 'MMM d ’yy', { locale: 'en-US' }))
    .join(' - ');

/** A time without a zone is local, and `Date` reads hundreds of them much faster than Luxon. */
const toLinePoint = ({ date, balance }: SnapshotPoint): LinePoint => ({ x: Date.parse(`${date}T00:00`), y: balance });

/** A history of balances: its change over the period, a line to drag along, and the choice of period. */
export const SnapshotsChart = deepMemo(function SnapshotsChart(props: SnapshotsChartProps) {
  const { snapshots, chartHeight = 190, isLoading = false, showAllTimePeriods } = props;
  const theme = useTheme();
  const { width, fontScale } = useWindowDimensions();
  // Lets a drag change the header without setting state here, which would render the whole chart
  // again at each step.
  const trend = useRef<TimeframeTrendIndicatorHandle>(null);

  const points = useMemo(() => snapshots.map(toLinePoint), [snapshots]);
  const verticalRange = useMemo(() => getVerticalRange(points), [points]);
  const periods = useMemo(
    () => (showAllTimePeriods ? getDateRanges() : getAvailableTimePeriods(snapshots)),
    [showAllTimePeriods, snapshots],
  );

  const [ownIndex, setOwnIndex] = useState(0);
  // A controlled period that isn't on offer gives -1. The chart's own index is capped, since the
  // list can shrink with new snapshots: index 3 with two periods left becomes 1. With no periods
  // at all it is -1 too.
  const periodIndex = props.timePeriod
    ? periods.findIndex(({ display }) => display === props.timePeriod?.display)
    : Math.min(ownIndex, periods.length - 1);
  // At -1 the lookup finds nothing, so the header still names the parent's period, if there is
  // one.
  const period = periods[periodIndex] ?? props.timePeriod;
  // A single period is no choice, so it gets no row. While loading, the row is there anyway to
  // keep its height.
  const hasPeriodRow = !props.hideTimePeriods && (periods.length > 1 || isLoading);
  // With `showAllTimePeriods` the options don't depend on the snapshots, so the row can be seen
  // and used before those arrive.
  const isPeriodRowInvisible = isLoading && !showAllTimePeriods;
  // Relies on the snapshots being in order. Both are undefined for an empty history, and the same
  // snapshot when there is just one.
  const [first, last] = [snapshots[0], snapshots.at(-1)];

  // The index counts within `periods`; one outside that list never reaches the parent.
  function choosePeriod(index: number) {
    if (!props.onChangeTimePeriod) setOwnIndex(index);
    else if (periods[index]) props.onChangeTimePeriod(periods[index]);
  }

  function handleSlide({ x, y: balance }: LinePoint) {
    const date = DateTime.fromMillis(x);
    props.onScrub?.(date, balance);
    // Larger text needs more room, so the width is divided by the font scale: 390 at a scale of 1
    // has room for both days, but at 1.2 it counts as 325 and only the touched day is shown.
    const hasRoom = width / fontScale >= MIN_WIDTH_FOR_RANGE;
    trend.current?.setEndAmount(balance, formatDays(first && hasRoom ? [parseISODate(first.date), date] : [date]));
  }

  // Brings back the end amount and the timeframe that the header had before the drag.
  function handleSlideEnd() {
    props.onScrubEnd?.();
    trend.current?.reset();
  }

  // Loading is tested before emptiness, or "No accounts" would flash up while the first snapshots
  // are still on their way.
  function renderLine() {
    if (isLoading) {
      return (
        <View role="progressbar" aria-label="Loading" className="grow px-gutter">
          <QelSkeleton className="grow" />
        </View>
      );
    }
    if (!first) {
      const subtitle = 'Link an account to see your balances charted over time.';
      return <Empty title="No accounts" subtitle={subtitle} style={NO_MARGIN} />;
    }
    return (
      <SlideLineChart
        aria-label="Balance over time"
        points={points}
        range={verticalRange}
        height={chartHeight}
        color={getLineColor(props, theme)}
        onSlide={handleSlide}
        onSlideEnd={handleSlideEnd}
      />
    );
  }

  // Hidden parts are made transparent instead of being left out, so the layout doesn't jump when
  // loading ends; `aria-hidden` keeps screen readers off them meanwhile.
  return (
    <View className="gap-sm" style={props.style}>
      {(isLoading || first) && (
        <View aria-hidden={isLoading} className={cn('px-gutter', isLoading && 'opacity-0')} style={props.headerStyle}>
          <TimeframeTrendIndicator
            ref={trend}
            startAmount={first?.balance}
            endAmount={last?.balance}
            timeframeDisplay={period?.longDisplay}
            uppercaseTimeframe={false}
            isAsset={props.isAsset}
            amountFormatter={formatCurrency}
            percentFormatter={formatPercent}
            timeframeTitleStyle={Font.small}
            timeframeStyle={Font.small}
            trailingContent={props.trendIndicatorSuffix}
          />
        </View>
      )}
      <View className={props.lineClassName} style={{ height: chartHeight }}>
        {renderLine()}
      </View>
      {hasPeriodRow && (
        <View aria-hidden={isPeriodRowInvisible} className={cn('px-gutter', isPeriodRowInvisible && 'opacity-0')}>
          <SegmentedControl
            background="base"
            options={periods.map(({ display }) => display)}
            value={periodIndex}
            onChange={choosePeriod}
            style={PERIOD_ROW}
            optionStyle={PERIOD}
          />
        </View>
      )}
    </View>
  );
});
