/*
 * Turns the report grouped by period into the rows of the bar chart. The hook sends the query and
 * passes its rows, with today's date, to a pure function that drops undated and future periods,
 * flips the sign of spending and sorts by start date. Dates are compared as ISO strings, so on
 * 2025-11-30 the period 2025-12-01 is left out.
 */
import { sortBy } from 'es-toolkit';
import { useMemo } from 'react';
import { useToday } from '@/lib/hooks/useToday';
import type { Mobile_GetReportsQuery, Timeframe, TransactionFilterInput } from '@common/generated/graphql';
import type { CashFlowTimeframeRow } from '../cashFlowTimeframes';
import { REPORTS_QUERY } from '../documents';
import { useReport } from '../tabs/useReport';

/** The periods that have begun on this device, oldest first. Spending counts positive. */
export const makeCashFlowBars = (rows: Mobile_GetReportsQuery['reports'], today: string): CashFlowTimeframeRow[] =>
  sortBy(
    rows.flatMap(({ groupBy: { date }, summary }) =>
      date && date <= today
        ? {
            startDate: date,
            income: { amount: summary.sumIncome },
            expense: { amount: 0 - summary.sumExpense },
            savings: { amount: summary.savings },
            savingsRate: { amount: summary.savingsRate },
          }
        : [],
    ),
    ['startDate'],
  );

export function useCashFlowBarChartData({
  filters,
  timeframe,
  skip,
}: {
  filters: TransactionFilterInput;
  timeframe: Timeframe;
  skip?: boolean;
}) {
  const variables = { filters, groupByTimeframe: timeframe, fillEmptyValues: true };
  const { answer, ...state } = useReport(REPORTS_QUERY, variables, { skip });
  const rows = answer?.data.reports;
  const today = useToday();
  // Depends on the rows and the day, so other renders keep the same array. Without an answer it is
  // empty.
  const data = useMemo(() => makeCashFlowBars(rows ?? [], today), [rows, today]);
  /** The timeframe is that of the bars, also while others load. */
  return { ...state, data, timeframe: answer?.variables.groupByTimeframe ?? timeframe };
}
