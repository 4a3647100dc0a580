/*
 * Gathers the queries for choosing a merchant: two generated documents under shorter names, and
 * two written here.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  Mobile_GetSelectMerchantScreenHouseholdMerchantsDocument as GET_HOUSEHOLD_MERCHANTS,
  Mobile_GetSelectMerchantScreenRecommendedMerchantsDocument as GET_RECOMMENDED_MERCHANTS,
} from '@common/generated/graphql';

export const GET_TRANSACTION_MERCHANT = gql(`
  query Mobile_GetSelectMerchantScreenTransactionDetails($transactionId: UUID!) {
    getTransaction(id: $transactionId) {
      id
      dataProviderDescription
      merchant {
        id
        name
        logoUrl
      }
    }
  }
`);

/**
 * Each variable may be left out. Merchants without transactions are left out by the query itself,
 * so callers can't ask for them.
 */
export const GET_MERCHANTS_SEARCH_WITH_LOGO = gql(`
  query Mobile_GetMerchantsSearchWithLogo($search: String, $limit: Int, $includeIds: [ID!]) {
    merchants(search: $search, limit: $limit, includeIds: $includeIds, includeMerchantsWithoutTransactions: false) {
      id
      name
      logoUrl
    }
  }
`);
