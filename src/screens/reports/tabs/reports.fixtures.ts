/*
 * Builds report rows and whole query results for tests, so that each test spells out just the
 * figures it is about.
 */
import type { Mobile_GetReportsQuery } from '@common/generated/graphql';
import { sumCurrencyAmounts } from '@common/lib/money';
import { ensureSummaryFromData, type ReportRow, type ReportSummary } from './adaptReportsData';

const NO_SUMMARY = ensureSummaryFromData(undefined);

/**
 * Figures that are not passed keep their value from NO_SUMMARY.
 */
export const makeRow = (groupBy: ReportRow['groupBy'], summary: Partial<ReportSummary>): ReportRow => ({
  groupBy,
  summary: { ...NO_SUMMARY, ...summary },
});

/** A report whose totals are the sums of its rows. */
export function makeReport(reports: ReportRow[]): Mobile_GetReportsQuery {
  // Only these four can be added up across rows. The other figures of the total, such as avg and
  // largest, stay as in NO_SUMMARY.
  const sumOf = (key: 'sum' | 'sumIncome' | 'sumExpense' | 'count') =>
    sumCurrencyAmounts(reports.map(({ summary }) => summary[key]));
  const summary = {
    ...NO_SUMMARY,
    sum: sumOf('sum'),
    sumIncome: sumOf('sumIncome'),
    sumExpense: sumOf('sumExpense'),
    count: sumOf('count'),
  };
  return { reports, aggregates: [{ summary }] };
}
