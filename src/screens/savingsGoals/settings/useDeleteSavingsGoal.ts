import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { DELETE_SAVINGS_GOAL_MUTATION, GET_SAVINGS_GOALS } from '../shared/documents';

/** `[deleteGoalById, { loading }]`. The goal leaves the list at once; a failure rejects and leaves it there. */
export function useDeleteSavingsGoal() {
  const deleteGoal = useWrite(DELETE_SAVINGS_GOAL_MUTATION);
  const [loading, deleteGoalById] = useLoading((id: string) =>
    deleteGoal(
      { input: { id } },
      {
        update: (cache) =>
          void cache.updateQuery(
            { query: GET_SAVINGS_GOALS },
            (list) => list && { ...list, savingsGoals: list.savingsGoals.filter((goal) => goal.id !== id) },
          ),
      },
    ),
  );
  return [deleteGoalById, { loading }] as const;
}
