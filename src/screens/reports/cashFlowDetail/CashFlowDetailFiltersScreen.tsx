/*
 * Edits the filters of the cash-flow detail: the timeframe, the shared option lists and whether
 * hidden transactions count. The form starts from the values passed in and gives the whole set
 * back through `onChange`. The timeframe belongs to these values, so clearing resets it along with
 * the lists.
 */
import { isEqual, isNil, omitBy } from 'es-toolkit';
import { ClearFieldButton } from '@/components/forms/filters/ClearFieldButton';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { RadioWithHeader } from '@/components/forms/RadioWithHeader';
import { FilterPage } from '@/components/pages/FilterPage';
import { FilterScreen } from '@/components/pages/FilterScreen';
import { DEFAULT_TIMEFRAME, TIMEFRAME_OPTIONS } from '@common/constants/timeframes';
import { TRANSACTION_VISIBILITY_OPTIONS } from '@common/constants/transactions';
import type { TransactionVisibility } from '@common/generated/graphql';
import { INITIAL_CASH_FLOW_FILTER_FORM_VALUES, type CashFlowFilterFormValues } from '../cashFlowFilterValues';
import type { CashFlowTimeframe } from '../cashFlowTimeframes';
import { CashFlowOptionRows } from './CashFlowOptionRows';

/**
 * Adds to the shared lists what only the detail lets the reader choose here.
 */
export interface CashFlowDetailFilterValues extends CashFlowFilterFormValues {
  /**
   * Required, so clearing goes back to the default and not to nothing.
   */
  timeframe: CashFlowTimeframe;
  /** Absent leaves hidden transactions out. */
  transactionVisibility?: TransactionVisibility | null;
}

interface Props {
  filters: CashFlowDetailFilterValues;
  onChange: (values: CashFlowDetailFilterValues) => void;
}

/**
 * Has no `transactionVisibility` key at all, which matters for the comparison that decides whether
 * clearing is possible.
 */
const CLEARED: CashFlowDetailFilterValues = { ...INITIAL_CASH_FLOW_FILTER_FORM_VALUES, timeframe: DEFAULT_TIMEFRAME };

function FilterRows() {
  // The radios change a single field with `setFieldValue`, while clearing replaces all the values
  // and submits them at once.
  const { values, setFieldValue, setValuesAndSubmit } = useFormContext<CashFlowDetailFilterValues>();
  // Null and undefined fields are dropped before comparing, since `isEqual` tells a key set to
  // undefined from an absent one. Cleared values plus a `transactionVisibility` of null therefore
  // offer nothing to clear, while a timeframe other than the default does.
  return (
    <FilterPage canClear={!isEqual(omitBy(values, isNil), CLEARED)} onClear={() => setValuesAndSubmit(CLEARED)}>
      <RadioWithHeader
        title="Timeframe"
        options={TIMEFRAME_OPTIONS}
        value={values.timeframe}
        onChange={(timeframe) => void setFieldValue('timeframe', timeframe)}
      />
      <FilterSectionHeader title="Filter by" />
      <CashFlowOptionRows />
      <FilterSectionHeader title="Other" />
      <RadioWithHeader<TransactionVisibility>
        title="Hidden"
        options={TRANSACTION_VISIBILITY_OPTIONS}
        value={values.transactionVisibility}
        onChange={(visibility) => void setFieldValue('transactionVisibility', visibility)}
        headerRight={<ClearFieldButton name="transactionVisibility" />}
      />
    </FilterPage>
  );
}

export function CashFlowDetailFiltersScreen({ filters, onChange }: Props) {
  return (
    <FilterScreen initialValues={filters} onApply={onChange}>
      <FilterRows />
    </FilterScreen>
  );
}
