import { FilterScreen } from '@/components/pages/FilterScreen';
import { TransactionFilterPage } from '@/screens/transactions/components/TransactionFilterPage';
import type { ReportsFilterValues } from './reportsFilterValues';
import { SavedReportFilters } from './SavedReportFilters';

type Props = {
  filters: ReportsFilterValues;
  /** What "Clear all" restores. */
  defaultFilters: ReportsFilterValues;
  onChange: (values: ReportsFilterValues) => void;
};

/** The filters of all three reports: those of the transactions, without their order. */
export function ReportsFiltersScreen({ filters, defaultFilters, onChange }: Props) {
  return (
    <FilterScreen initialValues={filters} onApply={onChange}>
      <TransactionFilterPage defaultFilters={defaultFilters}>
        <SavedReportFilters />
      </TransactionFilterPage>
    </FilterScreen>
  );
}
