import { useWrite } from '@/lib/graphQl/useWrite';
import type { UpdateGoalInput } from '@common/generated/graphql';
import { UPDATE_GOAL } from './documents';

/** Writes one goal's own fields. It rejects when the server refuses. */
export function useUpdateGoal(goalId: string) {
  const update = useWrite(UPDATE_GOAL);
  return (changes: Omit<UpdateGoalInput, 'id'>) => update({ input: { id: goalId, ...changes } });
}
