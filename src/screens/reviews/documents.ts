/*
 * Queries for a review's pages in a span of dates, and for the number of transactions in such a
 * span.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * `BlockFields` brings the nested children and links, which `AllBlockFields` alone would leave
 * out.
 */
export const REVIEW_QUERY = gql(`
  query ReviewQuery($startDate: Date!, $endDate: Date!) {
    review(startDate: $startDate, endDate: $endDate) {
      pages {
        hideFooter
        analyticsName
        background {
          ...PageBackgroundFields
        }
        blocks {
          ...BlockFields
        }
        ...ReviewHeaderFields
      }
    }
    userProfile {
      id
      hasSeenWeeklyReviewTour
    }
  }
`);

export const GET_YEAR_TRANSACTION_COUNT = gql(`
  query Mobile_GetYearTransactionCount($startDate: Date!, $endDate: Date!) {
    allTransactions(filters: { startDate: $startDate, endDate: $endDate }) {
      totalCount
    }
  }
`);
