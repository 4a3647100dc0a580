import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { Screen } from '@/components/kit/layout/Screen';
import { FilterPage } from '@/components/pages/FilterPage';
import { useNavigation } from '@/navigation/useNavigation';
import { CashFlowOptionRows } from '../cashFlowDetail/CashFlowOptionRows';
import {
  getFiltersCount,
  INITIAL_CASH_FLOW_FILTER_FORM_VALUES,
  type CashFlowFilterFormValues,
} from '../cashFlowFilterValues';

function FilterRows() {
  const { values, setValuesAndSubmit } = useFormContext<CashFlowFilterFormValues>();
  return (
    <FilterPage
      canClear={getFiltersCount(values) > 0}
      onClear={() => setValuesAndSubmit(INITIAL_CASH_FLOW_FILTER_FORM_VALUES)}
    >
      <FilterSectionHeader isFirst title="Filter by" />
      <CashFlowOptionRows />
    </FilterPage>
  );
}

interface Props {
  filters: CashFlowFilterFormValues;
  onChange: (values: CashFlowFilterFormValues) => void;
}

export function CashFlowFiltersScreen({ filters, onChange }: Props) {
  const { dismissModal } = useNavigation();

  function apply(values: CashFlowFilterFormValues) {
    onChange(values);
    dismissModal();
  }

  return (
    <Screen backgroundColor="background-page">
      <Form className="flex-1" initialValues={filters} onSubmit={apply}>
        <FilterRows />
      </Form>
    </Screen>
  );
}
