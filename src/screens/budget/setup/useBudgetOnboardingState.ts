import { useQuery } from '@/lib/graphQl/useQuery';
import { getPlanOnboardingUserIsNew } from '@/state/employee/selectors';
import { useSelector } from '@/state/hooks';
import { PLAN_ONBOARDING_STATE_QUERY } from './documents';

/** Whether the household has a budget, unless a member of staff wants to see the other walkthrough. */
export function useBudgetOnboardingState() {
  const { data, isLoadingInitialData } = useQuery(PLAN_ONBOARDING_STATE_QUERY, { fetchPolicy: 'cache-first' });
  const isForcedToBeNew = useSelector(getPlanOnboardingUserIsNew);
  const hasBudget = data?.budgetStatus.hasBudget ?? false;
  return { isExistingUser: isForcedToBeNew === undefined ? hasBudget : !isForcedToBeNew, isLoadingInitialData };
}
