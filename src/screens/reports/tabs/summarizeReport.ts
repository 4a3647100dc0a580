/*
 * Turns summaries into the four figures shown with a chart, either for a whole report or for the
 * part of it that is selected.
 */
import { maxBy, sumBy } from 'es-toolkit';
import { sumCurrencyAmounts } from '@common/lib/money';
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';
import type { ReportsGroupDetail, ReportSummary } from './adaptReportsData';
import { getSelectedEntityId, resolveReportsEntity } from './reportEntities';

export interface ReportFigures {
  total: number;
  count: number;
  largest: number;
  average: number;
}

/**
 * Subtracting from 0 flips the sign without turning a sum of 0 into -0. The largest transaction
 * keeps the sign it came with.
 */
export const toFigures = ({ sum, count, largest, avg }: ReportSummary, isSpending: boolean): ReportFigures => ({
  total: isSpending ? 0 - sum : sum,
  count,
  largest,
  average: isSpending ? 0 - avg : avg,
});

/** The figures of what is selected in the chart, from the report's own rows: no request, and no other result. */
export function summarizeSelection(groups: readonly ReportsGroupDetail[], selection: QuickViewFilters): ReportFigures {
  const { startDate, endDate } = selection;
  const entityId = getSelectedEntityId(selection);
  // Dates count only when both ends are given, and a row without a date then drops out. ISO dates
  // compare correctly as text.
  const rows = groups.filter(
    ({ date, entities }) =>
      (!startDate || !endDate || (date && date >= startDate && date <= endDate)) &&
      (!entityId || resolveReportsEntity(entities)?.id === entityId),
  );

  const total = sumCurrencyAmounts(rows.map((row) => row.total));
  const count = sumBy(rows, ({ summary }) => summary.count);
  // The average is per transaction, not per row: 10 from one and 20 from three give 30 / 4 = 7.5.
  // The largest is picked by size regardless of sign.
  return {
    total,
    count,
    largest: maxBy(rows, ({ summary }) => Math.abs(summary.largest))?.summary.largest ?? 0,
    average: count > 0 ? total / count : 0,
  };
}
