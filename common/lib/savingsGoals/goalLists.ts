/*
 * Separates archived goals from active ones by whether `archivedAt` is set, and leaves the input
 * arrays as they were.
 */
import { orderBy, partition } from 'es-toolkit';
import { sortGoalsByPriority } from './goalsOfMonth';
import type { Maybe } from '@common/lib/guards';

type Archivable = { archivedAt?: Maybe<string> };

export const filterOutArchivedGoals = <Goal extends Archivable>(goals: readonly Goal[]) =>
  goals.filter(({ archivedAt }) => !archivedAt);

export const filterOutArchivedSavingsGoalsAndSortByPriority = <Goal extends Archivable & { priority?: Maybe<number> }>(
  goals: readonly Goal[],
) => sortGoalsByPriority(filterOutArchivedGoals(goals));

/** The active goals in the order given, and the archived ones, the latest first. */
export function partitionSavingsGoals<Goal extends Archivable>(goals: readonly Goal[]) {
  const [archivedGoals, activeGoals] = partition(goals, ({ archivedAt }) => !!archivedAt);
  // Dates are compared as text, which follows time as long as they share one ISO format. The
  // fallback only satisfies the type, as each goal here has a date.
  return { archivedGoals: orderBy(archivedGoals, [({ archivedAt }) => archivedAt ?? ''], ['desc']), activeGoals };
}
