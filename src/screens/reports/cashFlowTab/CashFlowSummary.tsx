import { View } from 'react-native';
import { formatBucketLabel } from '../filters/formatBucketLabel';
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';
import { ReportsSummaryList } from '../summary/ReportsSummaryList';
import { useReportsSummaryRows } from '../summary/useReportsSummaryRows';

type Props = {
  selection: QuickViewFilters;
  /** As the server has them: expenses are 0 or less. */
  summary: { sumIncome: number; sumExpense: number; savingsRate: number };
};

/** Income, expenses and savings of the range, or of what is selected in it. */
export function CashFlowSummary({ selection, summary }: Props) {
  // Subtracted from 0, since -0 would read as "-$0".
  const rows = useReportsSummaryRows(summary.sumIncome, 0 - summary.sumExpense, summary.savingsRate);
  const { startDate, endDate } = selection;
  return (
    <View className="overflow-hidden rounded-lg shadow-sm">
      <ReportsSummaryList
        title="Summary"
        subtitle={startDate && endDate ? formatBucketLabel(startDate, endDate) : undefined}
        rows={rows}
      />
    </View>
  );
}
