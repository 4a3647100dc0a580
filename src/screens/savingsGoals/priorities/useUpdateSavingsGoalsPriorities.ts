import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { UPDATE_SAVINGS_GOALS_PRIORITIES_MUTATION } from '../shared/documents';

/** Gives the goals the priorities of their places: 1 for the first. Every list of goals follows at once. */
export function useUpdateSavingsGoalsPriorities() {
  const updatePriorities = useWrite(UPDATE_SAVINGS_GOALS_PRIORITIES_MUTATION, { orderKey: 'goalPriorities' });

  return (ids: readonly string[]) => {
    const goals = ids.map((id, index) => ({ id, priority: index + 1 }));
    updatePriorities(
      { input: { goals } },
      {
        optimisticResponse: {
          updateSavingsGoalsPriorities: {
            __typename: 'UpdateSavingsGoalsPriorities',
            goals: goals.map((goal) => ({ __typename: 'SavingsGoal', ...goal })),
            errors: null,
          },
        },
      },
    ).catch(alertFailedWrite);
  };
}
