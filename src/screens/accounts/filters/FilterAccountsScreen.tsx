/*
 * Shows the form in which accounts are narrowed by owner and business. The screen hands its
 * filters to the form as initial values and its callback as the apply handler. The rows read and
 * change those values through the form context, so they have to be rendered inside FilterScreen. A
 * household preference and the businesses switch decide which rows appear.
 */
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { FilterPage } from '@/components/pages/FilterPage';
import { FilterScreen } from '@/components/pages/FilterScreen';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/shared/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/shared/OwnerOptionsFilterRow';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { INITIAL_ACCOUNT_FILTER_FORM_VALUES, type AccountFilterFormValues } from './accountFilterValues';

function FilterRows() {
  const { values, setValuesAndSubmit } = useFormContext<AccountFilterFormValues>();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const areBusinessesOn = useAreBusinessesOn();

  // Clearing is offered as soon as either list has an entry: one owner and two businesses make 3,
  // which is above 0. It empties both lists at once, including one whose row isn't shown.
  return (
    <FilterPage
      canClear={values.ownershipSet.length + values.businessEntities.length > 0}
      onClear={() => setValuesAndSubmit(INITIAL_ACCOUNT_FILTER_FORM_VALUES)}
    >
      <FilterSectionHeader isFirst title="Filter by" />
      {hasOwners && <OwnerOptionsFilterRow name="ownershipSet" />}
      {areBusinessesOn && <BusinessEntityOptionsFilterRow name="businessEntities" />}
    </FilterPage>
  );
}

interface Props {
  filters: AccountFilterFormValues;
  onChange: (filters: AccountFilterFormValues) => void;
}

export function FilterAccountsScreen({ filters, onChange }: Props) {
  return (
    <FilterScreen initialValues={filters} onApply={onChange}>
      <FilterRows />
    </FilterScreen>
  );
}
