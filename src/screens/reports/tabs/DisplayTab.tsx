/*
 * Shows one report as a pie or as bars, and lets a press on the chart narrow what stands below it.
 * The view state picks the grouping and the chart, and `useDisplayReport` loads the report for
 * them. A press goes through `toggle` into the quick filter, which then feeds back into the
 * chart's highlight, the summary figures and the transaction list.
 */
import { isEqual } from 'es-toolkit';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { ReportsEventNames } from '@common/constants/analytics';
import { CategoryType, ReportsGroupByEntity } from '@common/generated/graphql';
import { QuickViewFilters } from '../filters/QuickViewFilters';
import { useReportsQuickFilter, type QuickViewFilters as Selection } from '../filters/useReportsQuickFilter';
import { CASH_FLOW_TIMEFRAME_OPTIONS, type DisplayChartMode, type DisplayViewState } from '../saved/viewState';
import { ReportsSummaryList } from '../summary/ReportsSummaryList';
import { useDisplayTabSummaryRows } from '../summary/useDisplayTabSummaryRows';
import { getReportsChartShareMetadata } from './chartTitles';
import { ChartCard } from './ChartCard';
import { ChoicePill } from './ChoicePill';
import { barBucketDateRange, entityFiltersForGroupBy, getSelectedEntityId } from './reportEntities';
import { ReportPage } from './ReportPage';
import { ReportsBarChart } from './ReportsBarChart';
import { ReportsPieChart } from './ReportsPieChart';
import type { ReportTabProps } from './reportTab';
import { summarizeSelection } from './summarizeReport';
import { useDisplayReport } from './useDisplayReport';
import { useReportsDisplayOptions } from './useReportsDisplayOptions';

const CHART_OPTIONS: { value: DisplayChartMode; label: string }[] = [
  { value: 'pie', label: 'Pie' },
  { value: 'bar', label: 'Bar' },
];

const EMPTY_TEXTS = { spending: 'No spending in this period', income: 'No income in this period' };
/**
 * Lets the rows hook, which has to run on every render, get numbers before there is a report.
 */
const NO_FIGURES = { total: 0, count: 0, largest: 0, average: 0 };

type Props = ReportTabProps<DisplayViewState> & { tab: 'spending' | 'income' };

/** Spending or income: its shares or its course, what is selected there, and the transactions behind it. */
export function DisplayTab({ tab, filters, viewState, onChangeViewState, savedReportName, clearFilters }: Props) {
  const { chartMode, timeframe } = viewState;
  const options = useReportsDisplayOptions(tab);
  // Options are matched by their own `index`, not by their place in the array. A saved index that
  // this tab doesn't offer falls back to categories.
  const { index, groupBy } = options.find((option) => option.index === viewState.displayIndex) ?? {
    index: 0,
    groupBy: ReportsGroupByEntity.CATEGORY,
  };

  // What is left in `state` goes to the card, which handles loading and failure, and its `refetch`
  // serves the page's refresh.
  const { report, ...state } = useDisplayReport({ tab, filters, groupBy, viewState });
  // A selection is made of ids and dates from one report, so a change in what that report shows
  // must end it.
  const { quickViewFilters, hasQuickViewFilters, select, remove, clear } = useReportsQuickFilter({
    resetDeps: [filters, chartMode, groupBy, timeframe],
  });

  /** Selects what was pressed, within a bar's days if one is selected. A second press takes only that away. */
  function toggle(pressed: Selection, days?: Selection) {
    // The new selection is built from this press alone, not added to the one before. Pressing Food
    // in the April bar gives April and Food. Pressing it again matches, so only Food is removed
    // and April stays selected. The comparison is by content, because each press makes a new
    // object.
    const selection = { ...days, ...pressed };
    if (isEqual(selection, quickViewFilters)) return remove(pressed);
    track(ReportsEventNames.ReportsChartDataSelected, { tab, chartType: chartMode, grouping: groupBy });
    // `select` would take one whose other part is gone by now for the same, and end it.
    clear();
    select(JSON.stringify(selection), selection);
  }

  // With a selection, the figures are summed from the matching groups only. Whether the summary is
  // shown at all still depends on the whole report's count, so a selection can't make it vanish.
  const figures = report && hasQuickViewFilters ? summarizeSelection(report.groups, quickViewFilters) : report?.figures;
  const rows = useDisplayTabSummaryRows({ type: tab, ...(figures ?? NO_FIGURES) });

  const selectedId = getSelectedEntityId(quickViewFilters);
  const titles = getReportsChartShareMetadata({ tab, groupBy, filters, savedReportName });
  const chartProps = {
    isLoading: state.isLoading,
    emptyStateText: EMPTY_TEXTS[tab],
    shareCardTitle: titles.cardTitle,
    shareCardSubtitle: titles.cardSubtitle,
    shareDefaultTitle: titles.defaultTitle,
    shareAnalytics: { tab, chartType: chartMode },
  };

  function renderChart() {
    // While the other chart loads, the one before stays.
    const bars = report ? report.bars : chartMode === 'bar' && { data: [], series: [], timeframe };
    // The report in hand decides, not the pill: after a switch from pie to bars, the old report
    // has no bars and is still drawn as a pie. With no report yet, bar mode gets an empty set, so
    // the bar chart can show its own loading state.
    if (!bars) {
      return (
        <ReportsPieChart
          {...chartProps}
          groups={report?.groups ?? []}
          selectedId={selectedId}
          onPressSlice={(id) => toggle(entityFiltersForGroupBy(groupBy, id))}
        />
      );
    }
    return (
      <ReportsBarChart
        {...chartProps}
        {...bars}
        selection={{ date: quickViewFilters.startDate ?? undefined, seriesId: selectedId }}
        onSelect={({ date, seriesId }) => {
          // A press may name a bar, a series or both. With a series, the days only go along as
          // context; without one, the days themselves are toggled.
          const days = date ? barBucketDateRange(date, timeframe, filters) : {};
          if (seriesId) toggle(entityFiltersForGroupBy(groupBy, seriesId), days);
          else toggle(days);
        }}
      />
    );
  }

  // The order of the filters matters, as later ones win. The quick filter comes last, so a
  // selected February replaces the dates of a report that runs from January to March.
  return (
    <ReportPage
      onRefresh={state.refetch}
      clearFilters={clearFilters}
      transactionFilters={{
        ...filters,
        categoryType: tab === 'spending' ? CategoryType.EXPENSE : CategoryType.INCOME,
        ...quickViewFilters,
      }}
    >
      <View className="gap-sm px-gutter">
        <View className="flex-row flex-wrap gap-xs">
          <ChoicePill
            label="Chart"
            options={CHART_OPTIONS}
            value={chartMode}
            onChange={(value) => onChangeViewState({ chartMode: value })}
          />
          <ChoicePill
            label="Group by"
            options={options.map((option) => ({ value: option.index, label: option.label }))}
            value={index}
            onChange={(value) => onChangeViewState({ displayIndex: value })}
          />
          {chartMode === 'bar' && (
            <ChoicePill
              label="Timeframe"
              options={CASH_FLOW_TIMEFRAME_OPTIONS}
              value={timeframe}
              onChange={(value) => onChangeViewState({ timeframe: value })}
            />
          )}
        </View>
        <ChartCard state={state}>{renderChart()}</ChartCard>
        <QuickViewFilters quickViewFilters={quickViewFilters} onRemove={remove} />
        {!!report?.figures.count && (
          <View className="overflow-hidden rounded-lg shadow-sm">
            <ReportsSummaryList title="Summary" rows={rows} />
          </View>
        )}
        <QelText role="heading" aria-level={2} size="lg" weight="medium" className="pt-sm pb-xs">
          Transactions
        </QelText>
      </View>
    </ReportPage>
  );
}
