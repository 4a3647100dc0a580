import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import { ERROR_MESSAGES } from '@common/copy/errors';

/** The goal that is being added, as the steps so far have left it. */
export function useAddedGoal(goalId: string) {
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId } });
  useReloadOn(['goals'], refetch);
  const { screenError } = useScreenRetry({
    error: !data?.savingsGoal && error,
    retryFn: refetch,
    description: ERROR_MESSAGES.GOAL_DETAIL,
  });
  return { goal: data?.savingsGoal, screenError, refetch };
}
