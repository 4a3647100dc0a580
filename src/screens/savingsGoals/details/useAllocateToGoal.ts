import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalsEventNames } from '@common/constants/analytics';
import { makeSelectValue } from '@common/lib/savingsGoals/allocationOptions';
import { GoalAllocationScreenRoute } from '../routes';

/** Opens the allocation form with the goal as the place that the money goes to. */
export function useAllocateToGoal({ id }: { id: string }) {
  const { showModal } = useNavigation();
  return () => {
    track(SavingsGoalsEventNames.CreateGoalsAllocationClicked, { path: `goals/savings/${id}` });
    showModal(GoalAllocationScreenRoute, { toId: makeSelectValue(id, 'goal') });
  };
}
