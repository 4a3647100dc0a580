/*
 * Shows the cash flow by period and, beneath it, a summary with income and expenses side by side.
 * Choosing a bar creates quick-view filters, which narrow the breakdown but not the chart, so the
 * other bars stay available. Choosing the same bar again, or removing the filters, widens the
 * breakdown to the whole range.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { track } from '@/lib/analytics/analytics';
import { cn } from '@/theme/classNames';
import { ReportsEventNames } from '@common/constants/analytics';
import { QuickViewFilters } from '../filters/QuickViewFilters';
import { useReportsQuickFilter } from '../filters/useReportsQuickFilter';
import type { CashFlowViewState } from '../saved/viewState';
import { ChartCard } from '../tabs/ChartCard';
import { getReportsChartShareMetadata } from '../tabs/chartTitles';
import { barBucketDateRange } from '../tabs/reportEntities';
import { ReportPage } from '../tabs/ReportPage';
import type { ReportTabProps } from '../tabs/reportTab';
import { useCashFlowBreakdownData } from '../useCashFlowBreakdownData';
import { BreakdownSection } from './BreakdownSection';
import { CashFlowBarChart } from './CashFlowBarChart';
import { CashFlowSummary } from './CashFlowSummary';
import { useCashFlowBarChartData } from './useCashFlowBarChartData';

/**
 * `pills` is placed above the chart as it comes.
 */
type Props = Pick<ReportTabProps<unknown>, 'filters' | 'savedReportName'> &
  Pick<CashFlowViewState, 'groupKey' | 'timeframe'> & { pills: ReactNode };

/** The cash flow over time, and what the chosen period or else the whole range is made of. */
export function CashFlowBars({ filters, savedReportName, groupKey, timeframe, pills }: Props) {
  // Gets the plain filters without the quick view.
  const bars = useCashFlowBarChartData({ filters, timeframe });
  // The choice is tied to one set of bars, so it is reset when the filters or the timeframe
  // change; the start of a month need not be the start of a quarter.
  const { selectedDatumId, quickViewFilters, select, remove, clear } = useReportsQuickFilter({
    resetDeps: [filters, timeframe],
  });
  // The quick-view filters are spread last, so their dates win over those of the whole range.
  const breakdown = useCashFlowBreakdownData({ ...filters, ...quickViewFilters });
  const titles = getReportsChartShareMetadata({ tab: 'cashFlow', filters, savedReportName });

  // The chart passes undefined when the active bar is pressed again. That clears the choice and is
  // not tracked as a selection.
  function changePeriod(startDate?: string) {
    if (!startDate) return clear();
    track(ReportsEventNames.ReportsChartDataSelected, { tab: 'cashFlow', chartType: 'bar', grouping: timeframe });
    // The start date serves as the id of the choice and comes back to the chart as `activeDate`,
    // while the date range is what narrows the breakdown.
    select(startDate, barBucketDateRange(startDate, timeframe, filters));
  }

  // Reloads the chart and the breakdown together. It also replaces the `refetch` of `bars` in the
  // chart card, so a retry there covers both.
  const refetch = () => Promise.all([bars.refetch(), breakdown.refetch()]);
  // Shared by both sections. The breakdown's own filters are preferred because they are the ones
  // its entries were made with; the page's filters stand in while there are none.
  const section = { groupKey, filters: breakdown.filters ?? filters };
  // The breakdown's error card appears only if the bars have not failed too, so that a double
  // failure shows one error. A summary that is no longer current stays on screen at half opacity
  // and is marked busy until the new one arrives.
  return (
    <ReportPage onRefresh={refetch}>
      <View className="gap-sm px-gutter">
        {pills}
        <ChartCard state={{ ...bars, refetch }} className="px-0 pt-xs pb-0">
          <CashFlowBarChart
            data={bars.data}
            timeframe={bars.timeframe}
            isLoading={bars.isLoading}
            activeDate={selectedDatumId ?? undefined}
            onChangeActiveDate={changePeriod}
            shareCardTitle={titles.cardTitle}
            shareCardSubtitle={titles.cardSubtitle}
            shareDefaultTitle={titles.defaultTitle}
          />
        </ChartCard>
        <QuickViewFilters quickViewFilters={quickViewFilters} onRemove={remove} />
        {breakdown.hasFailed && !bars.hasFailed && <ChartCard state={breakdown} />}
        {breakdown.summary && (
          <View aria-busy={!breakdown.isCurrent} className={cn('gap-sm', !breakdown.isCurrent && 'opacity-50')}>
            <CashFlowSummary selection={quickViewFilters} summary={breakdown.summary} />
            <View className="flex-row flex-wrap items-start gap-sm">
              <BreakdownSection
                {...section}
                title="Income"
                entries={breakdown.incomes[groupKey]}
                total={breakdown.sumIncome}
                emptyText="No income in this period"
              />
              <BreakdownSection
                {...section}
                title="Expenses"
                entries={breakdown.expenses[groupKey]}
                total={breakdown.sumExpense}
                emptyText="No expenses in this period"
              />
            </View>
          </View>
        )}
      </View>
    </ReportPage>
  );
}
