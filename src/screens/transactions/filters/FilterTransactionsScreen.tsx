import { pick } from 'es-toolkit';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { Screen } from '@/components/kit/layout/Screen';
import { FilterPage } from '@/components/pages/FilterPage';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountsOptionsFilterRow } from '@/screens/accounts/AccountsOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/OwnerOptionsFilterRow';
import { useHouseholdPreferences } from '@/screens/household/useHouseholdPreferences';
import { TagOptionsFilterRow } from '@/screens/tags/TagOptionsFilterRow';
import type { TransactionOrdering } from '@common/generated/graphql';
import { getFiltersCount } from '@common/lib/transactionFilters/filtersCount';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { AmountFilterRow } from './AmountFilterRow';
import { CategoriesOptionsFilterRow } from './CategoriesOptionsFilterRow';
import { DATE_RANGE_KEYS, getShortcutPatch, withDateRange } from './dateRangePatch';
import { DateRangeRow } from './DateRangeRow';
import { MerchantOptionsFilterRow } from './MerchantOptionsFilterRow';
import { OtherFilters } from './OtherFilters';
import { SortByRow } from './SortByRow';

type FilterTransactionsScreenProps = {
  filters: TransactionFilterFormValues;
  orderBy: TransactionOrdering;
  /** Told at once: the order is no part of the form. */
  setOrderBy: (orderBy: TransactionOrdering) => void;
  /** What "Clear all" restores. */
  defaultFilters?: TransactionFilterFormValues;
  allowClearingNeedsReview?: boolean;
  onChange: (values: TransactionFilterFormValues) => void;
  onClear?: () => void;
};

function FilterForm({
  filters,
  orderBy,
  setOrderBy,
  defaultFilters = INITIAL_FILTER_FORM_VALUES,
  allowClearingNeedsReview = true,
  onClear,
}: FilterTransactionsScreenProps) {
  const { values, setValues, setValuesAndSubmit } = useFormContext<TransactionFilterFormValues>();
  const { householdPreferences } = useHouseholdPreferences();
  const hasBusinesses = useAreBusinessesOn();

  const cleared = { ...defaultFilters, needsReview: allowClearingNeedsReview ? undefined : filters.needsReview };
  const canClear = getFiltersCount(values, cleared) > 0 || Boolean(values.needsReview) !== Boolean(cleared.needsReview);

  function clear() {
    onClear?.();
    setValuesAndSubmit(cleared);
  }

  return (
    <FilterPage canClear={canClear} onClear={clear}>
      <FilterSectionHeader title="Date range" isFirst />
      <DateRangeRow
        {...pick(values, DATE_RANGE_KEYS)}
        defaultPatch={pick(defaultFilters, DATE_RANGE_KEYS)}
        onChange={(index) => void setValues(withDateRange(values, getShortcutPatch(index)))}
        onSubmit={(patch) => setValuesAndSubmit(withDateRange(values, patch))}
      />
      <FilterSectionHeader title="Sort By" />
      <SortByRow value={orderBy} onChange={setOrderBy} />
      <FilterSectionHeader title="Filter by" />
      <AccountsOptionsFilterRow name="accounts" />
      <CategoriesOptionsFilterRow name="categories" />
      <MerchantOptionsFilterRow name="merchants" />
      {householdPreferences?.collaborationToolsEnabled && <OwnerOptionsFilterRow name="ownershipSet" />}
      {hasBusinesses && <BusinessEntityOptionsFilterRow name="businessEntities" />}
      <AmountFilterRow />
      <TagOptionsFilterRow name="tags" />
      <OtherFilters allowClearingNeedsReview={allowClearingNeedsReview} />
    </FilterPage>
  );
}

export function FilterTransactionsScreen(props: FilterTransactionsScreenProps) {
  const { dismissModal } = useNavigation();

  function apply(values: TransactionFilterFormValues) {
    props.onChange(values);
    dismissModal();
  }

  return (
    <Screen backgroundColor="background-page">
      <Form initialValues={props.filters} onSubmit={apply} className="flex-1">
        <FilterForm {...props} />
      </Form>
    </Screen>
  );
}
