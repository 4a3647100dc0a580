import { gql } from '@/lib/graphQl/gql';

export {
  Common_BulkDeleteTransactionsMutationDocument as BULK_DELETE_TRANSACTIONS_MUTATION,
  Common_BulkUpdateTransactionsMutationDocument as BULK_UPDATE_TRANSACTIONS_MUTATION,
  Common_GetAccountsForTransactionsDocument as GET_ACCOUNTS_FOR_TRANSACTIONS_QUERY,
} from '@common/generated/graphql';

/** A bulk write can be refused by either field of its answer. */
export const COUNT_TRANSACTIONS_QUERY = gql(`
  query Mobile_CountTransactions($filters: TransactionFilterInput) {
    allTransactions(filters: $filters) {
      totalCount
    }
  }
`);
