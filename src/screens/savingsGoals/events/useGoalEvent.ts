/*
 * Joins two queries on the same goal: the goal may come from the cache, while its events bypass
 * it, and addAccounts then fills in the event's account from the goal.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { GET_SAVINGS_GOAL, GET_SAVINGS_GOAL_EVENTS } from '../shared/documents';
import { addAccounts } from './eventContent';

/** A goal with one of its events. */
export function useGoalEvent(goalId: string, eventId: string) {
  const variables = { id: goalId };
  const goal = useQuery(GET_SAVINGS_GOAL, { variables, fetchPolicy: 'cache-first' });
  const events = useQuery(GET_SAVINGS_GOAL_EVENTS, { variables, fetchPolicy: 'no-cache' });

  const savingsGoal = goal.data?.savingsGoal;
  // A filter, since addAccounts takes a list. An unknown id gives an empty one, and so an
  // undefined event.
  const found = events.data?.savingsGoal?.goalEvents.filter(({ id }) => id === eventId) ?? [];

  return {
    goal: savingsGoal,
    event: savingsGoal && addAccounts(found, savingsGoal)[0],
    isLoading: !goal.data || !events.data,
    error: (!goal.data && goal.error) || (!events.data && events.error),
    refetch: () => Promise.all([goal.refetch(), events.refetch()]),
  };
}
