/*
 * Defines the GraphQL operations that read and update the budget settings and reset a rollover.
 */
import { gql } from '@/lib/graphQl/gql';

export const GET_BUDGET_SETTINGS_QUERY = gql(`
  query Mobile_GetBudgetSettings {
    budgetSystem
    budgetApplyToFutureMonthsDefault
    flexExpenseRolloverPeriod {
      id
      startMonth
      startingBalance
    }
  }
`);

/**
 * Returns the period as budgetRolloverPeriod, whereas the query above reads it as
 * flexExpenseRolloverPeriod.
 */
export const UPDATE_BUDGET_SETTINGS_MUTATION = gql(`
  mutation Mobile_UpdateBudgetSettings($input: UpdateBudgetSettingsMutationInput!) {
    updateBudgetSettings(input: $input) {
      budgetSystem
      budgetApplyToFutureMonthsDefault
      budgetRolloverPeriod {
        id
        startMonth
        startingBalance
      }
    }
  }
`);

/**
 * Selects only the payload's errors, so the answer carries no new balance.
 */
export const RESET_ROLLOVER_MUTATION = gql(`
  mutation Mobile_ResetRolloverMutation($input: ResetBudgetRolloverInput!) {
    resetBudgetRollover(input: $input) {
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
