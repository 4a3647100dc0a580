/*
 * Fetches, in one request, category sums per business and a summary for each business, through the
 * same hook as the report tabs.
 */
import { gql } from '@/lib/graphQl/gql';
import type { Mobile_GetBusinessReportQuery, TransactionFilterInput } from '@common/generated/graphql';
import { useReport } from './tabs/useReport';

/**
 * Both fields take the same filters, so rows and summaries cover the same range. useReport keeps
 * answers under the operation's name and variables; other queries also have filters as their only
 * variable, so this name has to stay unique.
 */
export const BUSINESS_REPORT_QUERY = gql(`
  query Mobile_GetBusinessReport($filters: TransactionFilterInput!) {
    reports(filters: $filters, groupBy: [business_entity, category]) {
      groupBy {
        businessEntity {
          id
        }
        category {
          id
          name
          icon
          group {
            id
            name
            type
          }
        }
      }
      summary {
        sum
      }
    }
    businessEntitySummaries(filters: $filters) {
      businessEntity {
        id
        name
        color
        logoUrl
      }
      summary {
        savings
        sumExpense
        sumIncome
      }
    }
  }
`);

export type BusinessReport = Mobile_GetBusinessReportQuery;

/** What each business and the household took in and spent, by category. Groups are added up from it. */
export const useBusinessReport = (filters: TransactionFilterInput, { skip }: { skip?: boolean } = {}) =>
  useReport(BUSINESS_REPORT_QUERY, { filters }, { skip });
