/*
 * Draws a report over time as a scrolling chart of stacked bars above a legend of totals. The
 * selection belongs to the parent: a press on a bar, a segment or a legend entry only calls
 * `onSelect`, and the new `selection` comes back as a prop to dim the rest and narrow the totals.
 * Rows are trimmed and grouped into sections, and series get their colours, before drawing. In a
 * preview a still chart takes over.
 */
import { dropWhile, sum } from 'es-toolkit';
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { useIsChartPreview } from '@/components/charts/ChartContext';
import { ChartLegendGrid } from '@/components/charts/legend/ChartLegendGrid';
import { BarChartSeparator } from '@/components/charts/scrollingBars/BarChartSeparator';
import { HorizontalScrollBarChart } from '@/components/charts/scrollingBars/HorizontalScrollBarChart';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { REPORTS } from '@common/copy/reports';
import type { Timeframe } from '@common/generated/graphql';
import { formatDateForTimeframe } from '@common/lib/dates';
import { sumCurrencyAmounts } from '@common/lib/money';
import { timeframesToChartSections } from '../cashFlowTimeframes';
import { ChartShareButton, type ChartShareTitles } from '../sharing/ChartShareButton';
import { withChartColors } from './chartColors';
import { OTHER_SERIES_ID, type ReportsBarRow, type ReportsBarSeries } from './reportBars';
import { StackedBar } from './StackedBar';
import { StaticReportsBarChart } from './StaticReportsBarChart';

const GRAPH_HEIGHT_PT = 220;
const BAR_AREA = { top: 30, left: spacePx.xs, right: spacePx.xs };

/** The first day of a bar, the id of a series, or both for a segment. */
interface BarSelection {
  /**
   * Matched as text against the `date` of a row, so it must be written the same way.
   */
  date?: string;
  seriesId?: string;
}

type Props = ChartShareTitles & {
  data: readonly ReportsBarRow[];
  series: readonly ReportsBarSeries[];
  timeframe: Timeframe;
  emptyStateText?: string;
  isLoading?: boolean;
  selection?: BarSelection;
  /**
   * Gets the whole new selection, not a change to the old one. A bar sends its date alone, which
   * drops a chosen series; a segment sends both; the legend sends its series with the date already
   * chosen, if any.
   */
  onSelect: (selection: BarSelection) => void;
  shareAnalytics?: Record<string, string>;
};

/**
 * Counts what `StackedBar` draws, which skips values that aren't above 0. Amounts of 120, -20 and
 * undefined give a height of 120, not 100.
 */
const getHeight = ({ amounts }: ReportsBarRow) => sum(Object.values(amounts).map((amount = 0) => Math.max(0, amount)));

const NOTHING: BarSelection = {};

/**
 * A report over time, from the first period that has an amount. A press chooses a bar, and then one of its segments; the legend
 * chooses a series, of the chosen bar if there is one.
 */
export const ReportsBarChart = memo(function ReportsBarChart({
  data: allData,
  series,
  timeframe,
  emptyStateText = REPORTS.CHART_PLACEHOLDER_TITLE,
  isLoading = false,
  selection = NOTHING,
  onSelect,
  ...shareProps
}: Props) {
  const theme = useTheme();
  const isPreview = useIsChartPreview();
  // Drops leading zeros only, so gaps in the middle keep their place: totals of 0, 0, 50, 0, 80
  // become 50, 0, 80.
  const data = useMemo(() => dropWhile(allData, ({ total }) => total === 0), [allData]);
  // Must keep the order of `series`, since a press in the legend looks up its id there by
  // position.
  const coloredSeries = useMemo(() => withChartColors(series, theme), [series, theme]);
  // The rows keep their own fields beside `startDate`, because the bars read `date`, `total` and
  // `amounts` back from the section items.
  const sections = useMemo(
    () =>
      timeframesToChartSections(
        data.map((row) => ({ ...row, startDate: row.date })),
        timeframe,
      ),
    [data, timeframe],
  );

  // Comes before the loading and empty states, and after all the hooks. The series go in without
  // colours, as the still chart adds them itself.
  if (isPreview) return <StaticReportsBarChart data={data} series={series} timeframe={timeframe} />;
  if (isLoading) return <LoadingArea className="min-h-[300px]" />;
  if (series.length === 0) return <QelEmpty className="min-h-[300px] justify-center" title={emptyStateText} />;

  const { date: selectedDate, seriesId: selectedId } = selection;
  // The legend adds up these rows. If Groceries has 100, 120 and 90, it reads 310, or 120 once the
  // second bar is chosen. A date that matches no row leaves nothing to add.
  const shownRows = selectedDate ? data.filter(({ date }) => date === selectedDate) : data;

  // The shared chart gets no selection, so nothing in it is dimmed. The domain starts at 0 and
  // ends at the tallest bar given, so refunds never reach below the axis. Segments take a press
  // only in the active bar: the first press chooses the bar, the second the segment. Leftovers
  // joined under `OTHER_SERIES_ID` stand for no single entity and can't be chosen. Until a range
  // is known, [0, 0] makes the bar draw no segments.
  return (
    <View className="gap-xs pt-default">
      <ChartShareButton
        {...shareProps}
        className="absolute -top-sm -right-sm z-10"
        getChart={() => <ReportsBarChart data={data} series={series} timeframe={timeframe} onSelect={onSelect} />}
      />
      <HorizontalScrollBarChart
        style={{ height: GRAPH_HEIGHT_PT }}
        contentContainerClassName="grow justify-center"
        sections={sections}
        activeItemKey={selectedDate}
        onPressItem={({ date }) => onSelect({ date })}
        getItemAccessibilityLabel={({ date, total }) =>
          `${formatDateForTimeframe(date, timeframe)}, ${formatCurrency(total)}`
        }
        dynamicDomain
        onCalculateDomain={(bars) => [0, Math.max(0, ...bars.map(getHeight))]}
        renderSectionSeparator={({ before, after }) => (
          <BarChartSeparator leftText={after.label} rightText={before.label} />
        )}
        renderBar={({ item: { date, amounts }, isActive, range = [0, 0] }) => (
          <StackedBar
            range={range}
            style={BAR_AREA}
            dimmed={selectedDate !== undefined && !isActive}
            segments={coloredSeries.map(({ id, color }) => ({
              value: amounts[id] ?? 0,
              color,
              dimmed: selectedId !== undefined && id !== selectedId,
              onPress: isActive && id !== OTHER_SERIES_ID ? () => onSelect({ date, seriesId: id }) : undefined,
            }))}
          />
        )}
      />
      <ChartLegendGrid
        selectedId={selectedId}
        items={coloredSeries.map(({ id, label, color }) => ({
          id,
          name: label,
          color,
          value: sumCurrencyAmounts(shownRows.map(({ amounts }) => amounts[id])),
          formatter: formatCurrency,
          pressable: id !== OTHER_SERIES_ID,
        }))}
        onItemPress={(position) => onSelect({ date: selectedDate, seriesId: series[position]?.id })}
      />
    </View>
  );
});
