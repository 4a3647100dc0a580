/*
 * Holds the GraphQL operations behind the reports: one for the figures, one for the saved
 * configurations, and the fragment that the figures share. The report query asks for grouped rows
 * and for an overall total under the same `$filters`, so both describe the same transactions. Both
 * parts spread the same fragment, which gives a row and the total the same fields.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * Grouping and naming are separate choices. `$groupBy` decides how the rows are split, while the
 * `$include…` flags decide which details come along, and those default to false. To group by
 * category and show its name and icon, a caller has to set `$includeCategory` too; otherwise the
 * `category` field is absent from the answer.
 */
export const REPORTS_QUERY = gql(`
  query Mobile_GetReports(
    $filters: TransactionFilterInput!
    $groupBy: [ReportsGroupByEntity]
    $groupByTimeframe: ReportsGroupByTimeframe
    $fillEmptyValues: Boolean
    $includeCategory: Boolean = false
    $includeCategoryGroup: Boolean = false
    $includeMerchant: Boolean = false
    $includeBudgetVariability: Boolean = false
    $includeBusinessEntity: Boolean = false
  ) {
    reports(
      filters: $filters
      groupBy: $groupBy
      groupByTimeframe: $groupByTimeframe
      fillEmptyValues: $fillEmptyValues
    ) {
      groupBy {
        date
        category @include(if: $includeCategory) {
          id
          name
          icon
          group {
            id
            type
          }
        }
        categoryGroup @include(if: $includeCategoryGroup) {
          id
          name
          type
        }
        merchant @include(if: $includeMerchant) {
          id
          name
          logoUrl
        }
        budgetVariability @include(if: $includeBudgetVariability) {
          id
          name
        }
        businessEntity @include(if: $includeBusinessEntity) {
          id
          name
          color
        }
      }
      summary {
        ...ReportSummaryFields
      }
    }
    aggregates(filters: $filters) {
      summary {
        ...ReportSummaryFields
      }
    }
  }
`);

/**
 * Spread by name in the query above, so renaming it means changing both spreads. A field added
 * here is fetched for the rows and for the total.
 */
export const REPORT_SUMMARY_FIELDS = gql(`
  fragment ReportSummaryFields on TransactionsSummary {
    avg
    count
    largest
    savings
    savingsRate
    sum
    sumExpense
    sumIncome
  }
`);

/**
 * Takes no variables. Most linked records come with a name for display, but category groups bring
 * just their id, so a name for them has to be looked up elsewhere, as `SavedReportFilters` does
 * through `useCategories`.
 */
export const GET_REPORT_CONFIGURATIONS = gql(`
  query Mobile_GetReportConfigurations {
    reportConfigurations {
      id
      displayName
      reportView {
        analysisScope
        chartType
        dimensions
        timeframe
      }
      transactionFilterSet {
        accounts {
          id
          displayName
        }
        categories {
          id
          name
        }
        categoryGroups {
          id
        }
        merchants {
          id
          name
        }
        tags {
          id
          name
        }
        goals {
          id
          name
        }
        savingsGoals {
          id
          name
        }
        ownershipSet {
          includeJointlyOwned
          users {
            id
            name
          }
        }
        businessEntitySet {
          includeUnassigned
          businessEntities {
            id
            name
          }
        }
        needsReviewByUser {
          id
        }
        uploadedStatement {
          id
        }
        timeframePeriod {
          unit
          value
          includeCurrent
        }
        absAmountGte
        absAmountLte
        categoryType
        creditsOnly
        debitsOnly
        endDate
        hasAttachments
        hasNotes
        hiddenFromReports
        importedFromMint
        isFlexSpending
        isInvestmentAccount
        isPending
        isRecurring
        isSplit
        isUncategorized
        isUntagged
        needsReview
        needsReviewUnassigned
        searchQuery
        startDate
        syncedFromInstitution
      }
    }
  }
`);
