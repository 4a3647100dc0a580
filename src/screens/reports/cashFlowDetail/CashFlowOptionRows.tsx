import { AccountsOptionsFilterRow } from '@/screens/accounts/AccountsOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/OwnerOptionsFilterRow';
import { useHouseholdPreferences } from '@/screens/household/useHouseholdPreferences';
import { TagOptionsFilterRow } from '@/screens/tags/TagOptionsFilterRow';

/** The rows of `CashFlowFilterFormValues`. */
export function CashFlowOptionRows() {
  const { householdPreferences } = useHouseholdPreferences();
  const hasBusinesses = useAreBusinessesOn();
  return (
    <>
      {householdPreferences?.collaborationToolsEnabled && <OwnerOptionsFilterRow name="ownershipSet" />}
      <AccountsOptionsFilterRow name="accounts" />
      <TagOptionsFilterRow name="tags" />
      {hasBusinesses && <BusinessEntityOptionsFilterRow name="businessEntities" />}
    </>
  );
}
