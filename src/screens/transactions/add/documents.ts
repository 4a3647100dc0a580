/*
 * Holds the queries behind the suggested account and category of a new transaction.
 */
import { gql } from '@/lib/graphQl/gql';

/** The account of the latest transaction that somebody entered by hand. */
export const GET_LAST_USED_ACCOUNT = gql(`
  query Mobile_GetLastUsedAccount {
    allTransactions(filters: { syncedFromInstitution: false }) {
      results(limit: 1, orderBy: date) {
        id
        account {
          id
        }
      }
    }
  }
`);

/**
 * Uncategorized transactions are filtered out by the query, so they take none of the ten places.
 * `isDisabled` is fetched so that disabled categories can be dropped before counting.
 */
export const GET_LATEST_CATEGORIES_OF_MERCHANT = gql(`
  query Mobile_GetLatestCategoriesOfMerchant($merchantId: ID!) {
    allTransactions(filters: { householdMerchants: [$merchantId], isUncategorized: false }) {
      results(limit: 10, orderBy: date) {
        id
        category {
          id
          isDisabled
        }
      }
    }
  }
`);
