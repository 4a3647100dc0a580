/*
 * Loads a spending or income report and shapes it for display. The view state decides the query's
 * variables, useReport fetches or recalls the answer, and the memo derives groups, overall figures
 * and, for a report over time, bars from it. Loading and failure flags pass through unchanged.
 */
import { compact } from 'es-toolkit';
import { useMemo } from 'react';
import { CategoryType, ReportsGroupByEntity, type TransactionFilterInput } from '@common/generated/graphql';
import { REPORTS_QUERY } from '../documents';
import type { DisplayViewState } from '../saved/viewState';
import { adaptReportsData, ensureSummaryFromData } from './adaptReportsData';
import { makeReportBars } from './reportBars';
import { GROUP_BY_INCLUDE_FLAGS } from './reportEntities';
import { toFigures } from './summarizeReport';
import { useReport } from './useReport';

type Arguments = {
  tab: 'spending' | 'income';
  filters: TransactionFilterInput;
  groupBy: ReportsGroupByEntity;
  viewState: Pick<DisplayViewState, 'chartMode' | 'timeframe'>;
};

/** Spending or income by one dimension, over the whole range or, for bars, by period. */
export function useDisplayReport({ tab, filters, groupBy, viewState: { chartMode, timeframe } }: Arguments) {
  // The tab sets both the category type of the query, which replaces one in the filters, and the
  // sign of the figures.
  const isSpending = tab === 'spending';
  const isOverTime = chartMode === 'bar';
  const { answer, ...state } = useReport(REPORTS_QUERY, {
    filters: { ...filters, categoryType: isSpending ? CategoryType.EXPENSE : CategoryType.INCOME },
    groupBy: [groupBy],
    groupByTimeframe: isOverTime ? timeframe : undefined,
    // There are too many merchants for a row in each empty period.
    fillEmptyValues: isOverTime && groupBy !== ReportsGroupByEntity.MERCHANT,
    ...GROUP_BY_INCLUDE_FLAGS[groupBy],
  });

  // Grouping, filters and timeframe are read from the answer's variables, not from the arguments.
  // While a new report loads, the answer is still the previous one, and its rows would not match a
  // grouping that was just chosen.
  const report = useMemo(() => {
    if (!answer) return undefined;
    const { data, variables } = answer;
    const [groups] = adaptReportsData({
      reportsData: data,
      filters: variables.filters,
      groupBy: compact([variables.groupBy].flat()),
      isSpendingReport: isSpending,
      includeAllGroups: true,
    });
    return {
      groups,
      figures: toFigures(ensureSummaryFromData(data), isSpending),
      /** Absent for a report that isn't over time. */
      bars: variables.groupByTimeframe
        ? { ...makeReportBars(groups), timeframe: variables.groupByTimeframe }
        : undefined,
    };
  }, [answer, isSpending]);

  return { report, ...state };
}
