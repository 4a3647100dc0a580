/*
 * Holds the GraphQL operations of the budget walkthrough: a query for the budget's status, and two
 * mutations that `useBudgetOnboardingActions` sends to fill in amounts.
 */
import { gql } from '@/lib/graphQl/gql';

export const PLAN_ONBOARDING_STATE_QUERY = gql(`
  query Common_GetPlanOnboardingState {
    budgetStatus {
      ...BudgetStatusFields
    }
  }
`);

/**
 * Asks for nothing but errors, so the new amounts must be fetched afterwards.
 */
export const RESET_BUDGET_MUTATION = gql(`
  mutation Common_ResetBudget($input: ResetBudgetMutationInput!) {
    resetBudget(input: $input) {
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const INITIALIZE_FLEX_BUDGET_MUTATION = gql(`
  mutation Common_InitializeFlexBudget($input: InitializeFlexBudgetMutationInput!) {
    initializeFlexBudget(input: $input) {
      budgetItem {
        id
        plannedCashFlowAmount
        budgetTarget
      }
    }
  }
`);
