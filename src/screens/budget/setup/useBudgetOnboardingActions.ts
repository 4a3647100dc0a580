import { useApolloClient } from '@apollo/client/react';
import { DateTime } from 'luxon';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { BudgetVariability, CategoryType, type ResetBudgetMutationFilters } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { refreshPlan } from '../refreshPlan';
import { INITIALIZE_FLEX_BUDGET_MUTATION, RESET_BUDGET_MUTATION } from './documents';

/**
 * Fills what has no plan yet from the household's history. Who came with a budget keeps it, so then nothing is sent.
 * Each resolves when this month's plan has been fetched again, and rejects when the amounts weren't made.
 */
export function useBudgetOnboardingActions(isExistingUser: boolean) {
  const client = useApolloClient();
  const resetBudget = useWrite(RESET_BUDGET_MUTATION);
  const initializeFlexBudget = useWrite(INITIALIZE_FLEX_BUDGET_MUTATION);

  const [isLoading, recalculate] = useLoading(async (filters: ResetBudgetMutationFilters, isFlex = false) => {
    if (isExistingUser) return;
    const month = DateTime.now().startOf('month');
    const startDate = toISODate(month);
    await Promise.all([
      resetBudget({ input: { startDate, filters, overwriteExisting: false } }),
      isFlex && initializeFlexBudget({ input: { startDate } }),
    ]);
    await refreshPlan(client, month);
  });

  return {
    isLoading,
    safeRecalculateIncomeBudget: () => recalculate({ categoryType: CategoryType.INCOME }),
    safeRecalculateExpensesBudget: () => recalculate({ categoryType: CategoryType.EXPENSE }),
    safeRecalculateFixedAndFlexExpensesBudget: () =>
      recalculate({ categoryType: CategoryType.EXPENSE, budgetVariability: BudgetVariability.FIXED }, true),
  };
}
