import { AccountsOptionsFilterRow } from '@/screens/accounts/shared/AccountsOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/shared/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/shared/OwnerOptionsFilterRow';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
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
