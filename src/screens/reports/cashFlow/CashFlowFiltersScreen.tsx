/*
 * Lets the reader edit the four option lists that narrow the cash flow, inside a form that starts
 * from `filters` and hands the result to `onChange`. The rows are a component of their own because
 * they read the form's values from the context around them.
 */
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { FilterPage } from '@/components/pages/FilterPage';
import { FilterScreen } from '@/components/pages/FilterScreen';
import { CashFlowOptionRows } from '../cashFlowDetail/CashFlowOptionRows';
import {
  getFiltersCount,
  INITIAL_CASH_FLOW_FILTER_FORM_VALUES,
  type CashFlowFilterFormValues,
} from '../cashFlowFilterValues';

function FilterRows() {
  // Clearing sets the values and submits in one go, so it needs no separate step to apply. It is
  // offered only while at least one option is chosen.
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
  return (
    <FilterScreen initialValues={filters} onApply={onChange}>
      <FilterRows />
    </FilterScreen>
  );
}
