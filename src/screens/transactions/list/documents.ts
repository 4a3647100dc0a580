import { gql } from '@/lib/graphQl/gql';

// Only what a row draws: a long list holds thousands of these, and each field costs time in the cache.
export const TRANSACTION_ROW_FIELDS = gql(`
  fragment TransactionRowFields on Transaction {
    id
    amount
    date
    pending
    notes
    hideFromReports
    isRecurring
    isSplitTransaction
    attachments {
      id
    }
    savingsGoalEvent {
      id
      goal {
        id
      }
    }
    category {
      id
      name
      icon
      group {
        id
        type
      }
    }
    merchant {
      id
      name
    }
    tags {
      id
      name
      color
      order
    }
    ownedByUser {
      id
      displayName
      profilePictureUrl
    }
  }
`);

export const TRANSACTIONS_LIST_QUERY = gql(`
  query Mobile_GetTransactionsList(
    $filters: TransactionFilterInput
    $offset: Int
    $limit: Int
    $orderBy: TransactionOrdering
    $cacheKey: String
  ) {
    cacheKey(key: $cacheKey)
    allTransactions(filters: $filters) {
      totalCount
      totalSelectableCount
      results(offset: $offset, limit: $limit, orderBy: $orderBy) {
        ...TransactionRowFields
      }
    }
  }
`);

// Apart from the list, because it reads every match and the first rows must not wait for it.
export const TRANSACTIONS_SUMMARY_QUERY = gql(`
  query Mobile_GetTransactionsListSummary($filters: TransactionFilterInput) {
    aggregates(filters: $filters) {
      summary {
        count
        sum
      }
    }
  }
`);
