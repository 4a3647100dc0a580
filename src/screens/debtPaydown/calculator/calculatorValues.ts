/*
 * Defines what the calculator's form holds, and reports it to analytics under the event's own key
 * names.
 */
import { track } from '@/lib/analytics/analytics';
import { DebtPaydownCalculatorEventNames } from '@common/constants/analytics';
import type { DebtPaydownMethod } from '@common/generated/graphql';

export interface CalculatorValues {
  debtPaydownMethod: DebtPaydownMethod;
  additionalMonthlyPayment: number | null;
  additionalOneTimePayment: number | null;
}

/**
 * Partial, because settings for PLANNED come without amounts. Absent and null amounts both go out
 * as 0, while an absent method stays undefined.
 */
export const trackCalculator = (
  event: 'CalculatorUsed' | 'CalculatorResultCleared',
  { additionalMonthlyPayment, additionalOneTimePayment, debtPaydownMethod }: Partial<CalculatorValues>,
) =>
  track(DebtPaydownCalculatorEventNames[event], {
    additional_monthly_payment: additionalMonthlyPayment ?? 0,
    additional_one_time_payment: additionalOneTimePayment ?? 0,
    debt_paydown_method: debtPaydownMethod,
  });
