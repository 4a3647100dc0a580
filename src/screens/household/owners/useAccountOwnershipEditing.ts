/*
 * Loads accounts with their owners and offers a function that saves changed ones. Each owner is
 * turned into a value under a field name, so that forms can hold the choices as a flat record.
 * Accounts without an owner get the shared value on the way in, and that value becomes null again
 * on the way out. Deciding what has changed is left to the shared assignments hook.
 */
import { useMemo } from 'react';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  Common_GetAccountsForEditingOwnershipDocument,
  type Common_GetAccountsForEditingOwnershipQuery,
} from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { useAccountAssignments } from '../shared/useAccountAssignments';

export const UPDATE_ACCOUNT_OWNERS = gql(`
  mutation Common_UpdateAccountsForEditingOwnership($input: [UpdateAccountsMutationInput!]!) {
    updateAccounts(input: $input) {
      accounts {
        id
        ownedByUser {
          id
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export type OwnedAccount =
  Common_GetAccountsForEditingOwnershipQuery['accountTypeSummaries'][number]['accounts'][number];

/** The name of an account's owner among the values. */
export const getOwnerField = (accountId: string) => `ownerUser-${accountId}`;

/**
 * A picker needs a value to mark as chosen, so a missing owner is given the shared one. `send`
 * below undoes this.
 */
const getOwner = ({ ownedByUser }: OwnedAccount) => ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE;

/** The accounts that aren't hidden, or those with the ids, with their owners and the way to change these. */
export function useAccountOwnershipEditing(ids?: readonly string[]) {
  // Without ids the filter leaves out only the hidden accounts. An empty list of ids skips the
  // query, so no accounts are loaded.
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetAccountsForEditingOwnershipDocument, {
    variables: { filters: getAccountFilters({ ids: ids && [...ids], includeHidden: false }) },
    skip: ids?.length === 0,
  });
  useReloadOn(['accounts'], refetch);

  // The memo matters before the data arrives: a new empty array on each render would also give
  // `accounts` and `initialValues` a new identity every time.
  const accountTypeSummaries = useMemo(() => data?.accountTypeSummaries ?? [], [data]);
  const accounts = useMemo(() => accountTypeSummaries.flatMap((summary) => summary.accounts), [accountTypeSummaries]);
  // An account 'a1' owned by 'user-2' becomes { 'ownerUser-a1': 'user-2' }.
  const initialValues = useMemo(
    () => Object.fromEntries(accounts.map((account) => [getOwnerField(account.id), getOwner(account)])),
    [accounts],
  );

  const update = useWrite(UPDATE_ACCOUNT_OWNERS);
  const [isLoadingAccountUpdates, updateAccountOwnership] = useAccountAssignments({
    accounts,
    getField: getOwnerField,
    getLoadedValue: getOwner,
    // Receives only the accounts to be written and sends them in one mutation.
    send: (changes) =>
      update({
        input: changes.map(({ id, value }) => ({ id, ownerUserId: value === OWNERSHIP_SHARED_VALUE ? null : value })),
      }),
  });

  // An error is passed on only while there is no data, so a failed reload leaves the loaded
  // accounts in place.
  return {
    accountTypeSummaries,
    accounts,
    initialValues,
    isLoadingInitialData,
    error: data ? undefined : error,
    refetch,
    isLoadingAccountUpdates,
    updateAccountOwnership,
  };
}
