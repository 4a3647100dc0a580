import { gql } from '@/lib/graphQl/gql';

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
