/*
 * Holds the GraphQL fragments, queries and mutations of the investment screens. The fragments
 * build on each other: an aggregate contains its security and its holdings, and the list query
 * asks for aggregates. Screens further down can thus be opened with the data of the list. Spreads
 * refer to fragments by name, so renaming one means changing its users as well.
 */
import { gql } from '@/lib/graphQl/gql';

export { Mobile_GetInvestmentsAccountsDocument as GET_INVESTMENTS_ACCOUNTS } from '@common/generated/graphql';

/**
 * HoldingDetailScreen reads this fragment from the cache by name and id. A field added here must
 * be present in the cached holding too, or that read is not complete and the screen uses its
 * props.
 */
export const HOLDING_FIELDS = gql(`
  fragment HoldingFields on Holding {
    id
    name
    ticker
    type
    typeDisplay
    isManual
    quantity
    costBasis
    value
    closingPrice
    closingPriceUpdatedAt
    account {
      id
      displayName
      subtype {
        name
        display
      }
      ...NewAccountLogoFields
    }
  }
`);

/**
 * The pricedSince field tells the chart and the list's section headings how far back prices are
 * known.
 */
export const HOLDING_SECURITY_FIELDS = gql(`
  fragment HoldingSecurityFields on Security {
    id
    name
    ticker
    type
    typeDisplay
    currentPrice
    currentPriceUpdatedAt
    closingPrice
    pricedSince
  }
`);

export const HOLDING_AGGREGATE_FIELDS = gql(`
  fragment HoldingAggregateFields on AggregateHolding {
    id
    quantity
    basis
    costBasis
    totalValue
    security {
      ...HoldingSecurityFields
    }
    holdings {
      ...HoldingFields
    }
  }
`);

/**
 * The same field is asked for six times with different start dates and one shared end date.
 * GraphQL refuses that under a single name, hence the aliases, which also become the keys of the
 * result.
 */
export const GET_HOLDINGS_LIST = gql(`
  query Mobile_GetInvestmentsHoldingsList(
    $portfolioInput: PortfolioInput
    $oneWeek: Date
    $oneMonth: Date
    $threeMonths: Date
    $sixMonths: Date
    $yearToDate: Date
    $oneYear: Date
    $endDate: Date
  ) {
    portfolio(input: $portfolioInput) {
      aggregateHoldings {
        edges {
          node {
            ...HoldingAggregateFields
            oneWeek: securityPriceChangeForPeriod(startDate: $oneWeek, endDate: $endDate) { ...PriceChangeFields }
            oneMonth: securityPriceChangeForPeriod(startDate: $oneMonth, endDate: $endDate) { ...PriceChangeFields }
            threeMonths: securityPriceChangeForPeriod(startDate: $threeMonths, endDate: $endDate) { ...PriceChangeFields }
            sixMonths: securityPriceChangeForPeriod(startDate: $sixMonths, endDate: $endDate) { ...PriceChangeFields }
            yearToDate: securityPriceChangeForPeriod(startDate: $yearToDate, endDate: $endDate) { ...PriceChangeFields }
            oneYear: securityPriceChangeForPeriod(startDate: $oneYear, endDate: $endDate) { ...PriceChangeFields }
          }
        }
      }
    }
  }

  fragment PriceChangeFields on SecurityPriceChange {
    changeDollars
    changePercent
  }
`);

/**
 * Unlike HoldingSecurityFields, this asks for the logo and the change over one day.
 */
export const GET_HOLDING_SUMMARY_SECURITY_DETAILS_QUERY = gql(`
  query GetHoldingSummarySecurityDetails($id: ID!) {
    security(id: $id) {
      id
      name
      logo
      ticker
      closingPrice
      currentPrice
      oneDayChangeDollars
    }
  }
`);

/**
 * Returning the whole fragment with its id lets Apollo update the cached holding, so a screen that
 * reads it there shows the saved figures.
 */
export const UPDATE_HOLDING_MUTATION = gql(`
  mutation Common_UpdateHolding($input: UpdateHoldingInput!) {
    updateHolding(input: $input) {
      errors {
        ...PayloadErrorFields
      }
      holding {
        ...HoldingFields
      }
    }
  }
`);

/**
 * The deleted flag is asked for besides the errors because an answer without errors doesn't prove
 * the deletion; useDeleteHolding rejects unless it is true.
 */
export const DELETE_HOLDING_MUTATION = gql(`
  mutation Common_DeleteHolding($id: ID!) {
    deleteHolding(id: $id) {
      deleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
