/*
 * Loads accounts and businesses in one query and keeps what the user picks apart from what is
 * saved. Saved values are derived from the query, `useChoices` lays the picks over them, and
 * `useAccountAssignments` turns the result into one write. A household account is held under
 * `BUSINESS_ENTITY_NONE_VALUE` throughout, and becomes null only when it is sent.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getSortedBusinessEntities } from '../shared/businessEntityOptions';
import { useAccountAssignments } from '@/screens/household/shared/useAccountAssignments';
import { useChoices } from '@/screens/household/shared/useChoices';
import {
  Common_GetAccountsForEditingEntitiesDocument,
  Common_UpdateAccountsForEditingEntitiesDocument,
  type Common_GetAccountsForEditingEntitiesQuery,
} from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';

export type BusinessAccount =
  Common_GetAccountsForEditingEntitiesQuery['accountTypeSummaries'][number]['accounts'][number];
export type BusinessChoice = Common_GetAccountsForEditingEntitiesQuery['businessEntities'][number];

/** The name of an account's business among the values. */
export const getBusinessField = (accountId: string) => `businessEntity-${accountId}`;

const getBusiness = ({ businessEntity }: BusinessAccount) => businessEntity?.id ?? BUSINESS_ENTITY_NONE_VALUE;

/** Every account that isn't hidden with its business, what is chosen in its place, and the way to save that. */
export function useAccountBusinessEntityEditing() {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetAccountsForEditingEntitiesDocument, {
    variables: { filters: getAccountFilters({ includeHidden: false }) },
  });
  useReloadOn(['accounts', 'businesses'], refetch);

  // Memoized because the fallback `[]` would be a new array on each render, and the accounts and
  // saved values below are derived from it.
  const accountTypeSummaries = useMemo(() => data?.accountTypeSummaries ?? [], [data]);
  const businessEntities = useMemo(() => getSortedBusinessEntities(data?.businessEntities ?? []), [data]);
  const accounts = useMemo(() => accountTypeSummaries.flatMap((summary) => summary.accounts), [accountTypeSummaries]);
  const savedValues = useMemo(
    () => Object.fromEntries(accounts.map((account) => [getBusinessField(account.id), getBusiness(account)])),
    [accounts],
  );

  // Someone may delete a business that has been chosen here.
  const isOffered = (value?: string) =>
    value === BUSINESS_ENTITY_NONE_VALUE || businessEntities.some(({ id }) => id === value);
  // A pick that is no longer offered doesn't count. If an account of the household was given a
  // business that is then deleted, it shows the household again and there is nothing to save.
  const { values, choose, hasChanges } = useChoices(savedValues, isOffered);

  const update = useWrite(Common_UpdateAccountsForEditingEntitiesDocument);
  const [isSaving, save] = useAccountAssignments({
    accounts,
    getField: getBusinessField,
    getLoadedValue: getBusiness,
    // Gets id and value pairs. The server knows no value for the household, so an account moved
    // there is sent with `businessEntityId: null`.
    send: (changes) =>
      update({
        input: changes.map(({ id, value }) => ({
          id,
          businessEntityId: value === BUSINESS_ENTITY_NONE_VALUE ? null : value,
        })),
      }),
  });

  // An error is passed on only while there is no data, so a failed reload doesn't take away
  // accounts that are being edited.
  return {
    accountTypeSummaries,
    businessEntities,
    values,
    choose,
    hasChanges,
    isLoadingInitialData,
    error: data ? undefined : error,
    refetch,
    isSaving,
    updateAccountBusinessEntities: () => save(values),
  };
}
