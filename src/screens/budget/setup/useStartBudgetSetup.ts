/*
 * Begins the budget walkthrough by filling in income where there is no budget, then opening the
 * income step. The same `isExistingUser` decides whether anything is sent and travels on to the
 * route.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetOnboardingIncomeRoute } from '../routes';
import { useBudgetOnboardingActions } from './useBudgetOnboardingActions';
import { useBudgetOnboardingState } from './useBudgetOnboardingState';

/** `[isStarting, start]`: opens the walkthrough that makes a budget, or goes through the one there is. */
export function useStartBudgetSetup() {
  const { push } = useNavigation();
  const { isExistingUser } = useBudgetOnboardingState();
  const { safeRecalculateIncomeBudget, isLoading } = useBudgetOnboardingActions(isExistingUser);

  async function start() {
    try {
      // Awaited so that the income step opens on the refreshed plan. For an existing user it
      // resolves without a request.
      await safeRecalculateIncomeBudget();
    } catch (error) {
      // Returning here keeps the walkthrough closed after a failure.
      return alertFailedWrite(error);
    }
    push(BudgetOnboardingIncomeRoute, { isExistingUser });
  }

  return [isLoading, start] as const;
}
