/*
 * Reads the household's savings goals and keeps those that the legacy goals state lists as newly
 * created.
 */
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';

export const GET_NEW_GOALS = gql(`
  query Mobile_GetNewSavingsGoals {
    savingsGoals {
      id
      name
      type
      status
      archivedAt
      targetAmount
      targetDate
      plannedMonthlyContribution
      imageStorageProvider
      imageStorageProviderId
    }
  }
`);

/** The savings goals that the update has made. */
export function useNewGoals() {
  const { newlyCreatedGoalIds } = useLegacyGoalsState();
  // Goals in the cache can show at once while the network answer is on its way.
  const { data, error, isLoadingInitialData, refetch } = useQuery(GET_NEW_GOALS, {
    fetchPolicy: 'cache-and-network',
  });
  useReloadOn(['goals'], refetch);
  // Without data the list is empty, not undefined. For goals trip, car and roof with new ids roof
  // and trip, it gives trip and roof: the order is the query's.
  const goals = (data?.savingsGoals ?? []).filter(({ id }) => newlyCreatedGoalIds.includes(id));
  return { goals, isLoading: isLoadingInitialData, error, refetch };
}
