/*
 * Renders one row per option list, each bound to the form by its field name, so it has to stand
 * inside a form that has these fields. Both cash-flow filter screens share it.
 */
import { AccountsOptionsFilterRow } from '@/screens/accounts/shared/AccountsOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/shared/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/shared/OwnerOptionsFilterRow';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { TagOptionsFilterRow } from '@/screens/tags/TagOptionsFilterRow';

/** The rows of `CashFlowFilterFormValues`. */
export function CashFlowOptionRows() {
  // This and the next flag only hide a row. The field stays in the form, and values already in it
  // are not removed here.
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const hasBusinesses = useAreBusinessesOn();
  return (
    <>
      {hasOwners && <OwnerOptionsFilterRow name="ownershipSet" />}
      <AccountsOptionsFilterRow name="accounts" />
      <TagOptionsFilterRow name="tags" />
      {hasBusinesses && <BusinessEntityOptionsFilterRow name="businessEntities" />}
    </>
  );
}
