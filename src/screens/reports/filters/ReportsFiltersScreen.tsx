import { Form } from '@/components/forms/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { useNavigation } from '@/navigation/useNavigation';
import { TransactionFilterPage } from '@/screens/transactions/components/TransactionFilterPage';
import type { ReportsFilterValues } from './reportsFilterValues';

type Props = {
  filters: ReportsFilterValues;
  /** What "Clear all" restores. */
  defaultFilters: ReportsFilterValues;
  onChange: (values: ReportsFilterValues) => void;
};

/** The filters of all three reports: those of the transactions, without their order. */
export function ReportsFiltersScreen({ filters, defaultFilters, onChange }: Props) {
  const { dismissModal } = useNavigation();

  function apply(values: ReportsFilterValues) {
    onChange(values);
    dismissModal();
  }

  return (
    <Screen backgroundColor="background-page">
      <Form initialValues={filters} onSubmit={apply} className="flex-1">
        <TransactionFilterPage defaultFilters={defaultFilters} />
      </Form>
    </Screen>
  );
}
