/*
 * Holds the operations that start a refresh of one or all accounts and those that follow it.
 * Refreshing all returns a `forceRefreshOperationId`, by which the operation query then reads the
 * progress. Refreshing a single account returns no such id, only whether it succeeded.
 */
import { gql } from '@/lib/graphQl/gql';

export const FORCE_REFRESH_ACCOUNT_QUERY = gql(`
  query Common_ForceRefreshAccountQuery($accountId: UUID!) {
    account(id: $accountId) {
      id
      canBeForceRefreshed
      hasSyncOrRecentRefreshRequest
    }
  }
`);

export const FORCE_REFRESH_QUERY = gql(`
  query Common_ForceRefreshAccountsQuery {
    hasAccountsSyncing
  }
`);

export const FORCE_REFRESH_ACCOUNT_MUTATION = gql(`
  mutation Common_ForceRefreshAccount($input: ForceRefreshAccountInput!) {
    forceRefreshAccount(input: $input) {
      success
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * The input may be left out, unlike that for a single account.
 */
export const FORCE_REFRESH_ALL_ACCOUNTS_MUTATION = gql(`
  mutation Common_ForceRefreshAllAccounts($input: ForceRefreshAllAccountsInput) {
    forceRefreshAllAccounts(input: $input) {
      success
      forceRefreshOperationId
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Gives the progress both as totals and per account, so one account can time out or fail with its
 * own message while others complete.
 */
export const FORCE_REFRESH_OPERATION_QUERY = gql(`
  query Common_ForceRefreshOperation($id: ID!) {
    forceRefreshOperation(id: $id) {
      id
      state
      completedAccountCount
      totalAccountCount
      accounts {
        accountId
        state
        newTransactionCount
        updatedTransactionCount
        completedAt
        startedAt
        timedOut
        errorMessage
        errorDetail
      }
    }
  }
`);

/**
 * Takes no id, so it can find an operation whose id the client doesn't have; the details then come
 * from the query above.
 */
export const LATEST_FORCE_REFRESH_OPERATION_QUERY = gql(`
  query Common_LatestForceRefreshOperation {
    latestForceRefreshOperation {
      id
      state
    }
  }
`);
