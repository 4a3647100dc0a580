import type { Scope } from '../frame/context.ts';

/** Nothing for a household that never had earlier goals. */
export const readUpdate = ({ db }: Scope) => db.selectFrom('goalsUpdate').selectAll().executeTakeFirst();

/** Whether the household still lives with its earlier goals. */
export async function hasEarlierGoals(scope: Scope) {
  const update = await readUpdate(scope);
  return update !== undefined && update.completedAt === null;
}
