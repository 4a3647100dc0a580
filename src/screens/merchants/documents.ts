/*
 * Gathers the GraphQL documents of the merchant screens: shared ones under shorter names, and two
 * queries written out here. The editor's form values, types and tests build on the fields that the
 * first query selects.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  Common_DeleteMerchantDocument as DELETE_MERCHANT_MUTATION,
  Common_SetMerchantLogoDocument as SET_MERCHANT_LOGO,
  Common_UpdateMerchantDocument as UPDATE_MERCHANT,
  Mobile_GetMerchantsListScreenDocument as GET_MERCHANTS_QUERY,
} from '@common/generated/graphql';

/**
 * One request brings all that the editor needs. The merchant carries its current and its former
 * stream, while the separate list holds the streams to choose from. The former one is selected
 * without isActive, so code that lists both has to supply it. A single transaction is enough, as
 * just its amount is used, to guess between income and expense.
 */
export const GET_MERCHANT_QUERY = gql(`
  query Mobile_GetEditMerchant($merchantId: ID!, $merchantIds: [UUID!]!) {
    merchant(id: $merchantId) {
      id
      name
      logoUrl
      transactionCount
      ruleCount
      canBeDeleted
      hasActiveRecurringStreams
      recurringTransactionStream {
        id
        frequency
        amount
        baseDate
        isActive
      }
      formerRecurringTransactionStream {
        id
        frequency
        amount
        baseDate
      }
    }
    recurringTransactionStreams(filters: { merchantIds: [$merchantId] }) {
      stream {
        id
        frequency
        amount
        baseDate
        isActive
      }
    }
    allTransactions(filters: { merchants: $merchantIds }) {
      results(limit: 1) {
        id
        amount
      }
    }
  }
`);

/**
 * Kept small because the detail screen needs just the name, and whether the merchant exists.
 */
export const GET_MERCHANT_NAME = gql(`
  query Mobile_MerchantDetailContainerQuery($merchantId: ID!) {
    merchant(id: $merchantId) {
      id
      name
    }
  }
`);
