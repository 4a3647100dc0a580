/*
 * Holds the GraphQL fragments and the query for recurring items grouped over a span of dates. The
 * query spreads the item and summary fragments, and the summary fragment spreads the totals, so a
 * field added to a fragment reaches each place that uses it.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * Besides what a row shows, this selects the ids that its presses need: the merchant or linked
 * account to open, and the statement to mark as paid.
 */
export const RECURRING_CALENDAR_ITEM_FIELDS = gql(`
  fragment RecurringCalendarItemFields on RecurringTransactionCalendarItem {
    date
    amount
    amountDiff
    isPast
    isMissed
    isCompleted
    creditReportLiabilityStatementId
    liabilityStatement {
      id
      isBillAmountChanged
      paymentsInformation {
        status
      }
    }
    stream {
      id
      name
      logoUrl
      frequency
      isApproximate
      merchant {
        id
      }
      creditReportLiabilityAccount {
        id
        account {
          id
        }
      }
    }
  }
`);

/**
 * Income, expenses and credit cards share one set of totals, so their figures have the same shape.
 */
export const RECURRING_SUMMARY_FIELDS = gql(`
  fragment RecurringSummaryFields on SummaryByRecurringType {
    income {
      ...RecurringTotalFields
    }
    expense {
      ...RecurringTotalFields
    }
    creditCard {
      ...RecurringTotalFields
    }
  }
`);

export const RECURRING_TOTAL_FIELDS = gql(`
  fragment RecurringTotalFields on AggregatedSummary {
    total
    completed
    remaining
    count
    pendingAmountCount
  }
`);

/**
 * Both dates are required, while grouping and filters may be left out. Each group carries its own
 * summary, and aggregatedSummary stands beside the groups with the same fields.
 */
export const GET_AGGREGATED_RECURRING_ITEMS = gql(`
  query Common_GetAggregatedRecurringItems(
    $startDate: Date!
    $endDate: Date!
    $groupBy: String
    $filters: RecurringTransactionFilter
  ) {
    aggregatedRecurringItems(startDate: $startDate, endDate: $endDate, groupBy: $groupBy, filters: $filters) {
      groups {
        groupBy {
          status
        }
        results {
          ...RecurringCalendarItemFields
        }
        summary {
          ...RecurringSummaryFields
        }
      }
      aggregatedSummary {
        ...RecurringSummaryFields
      }
    }
  }
`);
