import { gql } from '@/lib/graphQl/gql';
import type { Common_DebtPaydownPlanQuery, DebtAccountFieldsFragment } from '@common/generated/graphql';

export {
  Common_DebtPaydownAccountsDocument as DEBT_PAYDOWN_ACCOUNTS_QUERY,
  Common_SaveDebtPaydownProjectionToBudgetDocument as SAVE_DEBT_PAYDOWN_PROJECTION_TO_BUDGET_MUTATION,
  Common_SetDebtPaydownBudgetAmountDocument as SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION,
} from '@common/generated/graphql';

export const DEBT_PAYDOWN_QUERY = gql(`
  query Common_DebtPaydownPlan($input: SavingsCalculatorInput) {
    debtAccounts {
      ...DebtAccountFields
    }
    debtPaydownPlan(input: $input) {
      currentDebtPrincipal
      debtFreeDate
      projectedInterest
      projectedTotal
      adjustedDebtFreeDate
      adjustedProjectedInterest
      adjustedProjectedTotal
      debtAccountProjections {
        account {
          id
          displayName
          icon
          logoUrl
          type {
            name
            display
          }
          subtype {
            name
            display
          }
        }
        principal
        projectedInterest
        projectedTotal
        debtFreeDate
        isPaidInFull
        debtPaydownChart
      }
      maxDebtPaydownChartWithoutAdditionalPayments
    }
    debtProjectionForecastLimit
  }
`);

export type DebtPaydownPlan = NonNullable<Common_DebtPaydownPlanQuery['debtPaydownPlan']>;
export type DebtAccountProjection = NonNullable<DebtPaydownPlan['debtAccountProjections']>[number];
export type DebtPaydownChart = NonNullable<DebtAccountProjection['debtPaydownChart']>;
export type DebtAccount = DebtAccountFieldsFragment;
