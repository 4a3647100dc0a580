/*
 * Holds two GraphQL queries for balances: one per account on a given day, the other per account
 * type over a timeframe.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * `includeInNetWorth` and the type's name are there for useAccountChanges, which drops the
 * accounts that don't count and sums the rest by type.
 */
export const GET_DISPLAY_BALANCE_AT_DATE_QUERY = gql(`
  query Common_GetDisplayBalanceAtDate($date: Date!, $filters: AccountFilters) {
    accounts(filters: $filters) {
      id
      displayBalance(date: $date)
      includeInNetWorth
      type {
        name
      }
    }
  }
`);

export const GET_SNAPSHOTS_BY_ACCOUNT_TYPE_QUERY = gql(`
  query Common_GetSnapshotsByAccountType($startDate: Date!, $timeframe: Timeframe!, $filters: AccountFilters) {
    snapshotsByAccountType(startDate: $startDate, timeframe: $timeframe, filters: $filters) {
      accountType
      month
      balance
    }
    accountTypes {
      name
      group
    }
  }
`);
