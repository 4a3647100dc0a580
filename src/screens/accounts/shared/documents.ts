/*
 * Holds the queries and mutations for listing, changing and deleting accounts. Both mutations
 * return `errors` in their payload, so a request that went through can still have failed and its
 * callers have to look there too.
 */
import { gql } from '@/lib/graphQl/gql';

export const GET_ACCOUNTS = gql(`
  query Mobile_GetAccounts($filters: AccountFilters) {
    accounts(filters: $filters) {
      id
      ...AccountFields
    }
    householdPreferences {
      id
      accountGroupOrder
    }
  }
`);

/**
 * Asks for a single boolean, which spares loading the accounts just to learn whether a synced one
 * exists.
 */
export const GET_HAS_SYNCED_ACCOUNTS = gql(`
  query Common_GetHasSyncedAccounts {
    hasAccounts(onlySynced: true)
  }
`);

/**
 * Being a query, it computes the balance for the given settings without saving them; either
 * setting may be left out.
 */
export const GET_DISPLAY_BALANCE_PREVIEW = gql(`
  query Common_GetDisplayBalancePreview($accountId: UUID!, $invertSyncedBalance: Boolean, $useAvailableBalance: Boolean) {
    account(id: $accountId) {
      id
      displayBalancePreview(invertSyncedBalance: $invertSyncedBalance, useAvailableBalance: $useAvailableBalance)
    }
  }
`);

/**
 * Returns the changed account with the fields of both the list and the edit form.
 */
export const UPDATE_ACCOUNT = gql(`
  mutation Common_UpdateAccount($input: UpdateAccountMutationInput!) {
    updateAccount(input: $input) {
      account {
        ...AccountFields
        ...EditAccountFormFields
        name
        growthRate
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const DELETE_ACCOUNT = gql(`
  mutation Common_DeleteAccount($id: UUID!) {
    deleteAccount(id: $id) {
      deleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
