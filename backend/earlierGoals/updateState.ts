import type { Scope } from '../frame/context.ts';

/** Nothing for a household that never had earlier goals. */
export const readUpdate = ({ db }: Scope) => db.selectFrom('goalsUpdate').selectAll().executeTakeFirst();

/** Whether the household still lives with its earlier goals. One that has deleted them all has nothing to update. */
export async function hasEarlierGoals(scope: Scope) {
  const update = await readUpdate(scope);
  if (!update || update.completedAt) return false;
  return !!(await scope.db.selectFrom('earlierGoal').select('id').limit(1).executeTakeFirst());
}
