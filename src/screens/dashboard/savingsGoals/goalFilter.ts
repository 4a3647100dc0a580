/** The most goals that the card shows. */
export const MAX_DISPLAY_COUNT = 5;

type Goal = { id: string };

/** The ids of the goals that the household chose, which are stored as one text; until then the first few. */
export function readEnabledGoalIds(filter: string | null | undefined, goals: readonly Goal[]): string[] {
  if (filter == null) return goals.slice(0, MAX_DISPLAY_COUNT).map(({ id }) => id);
  // A goal that was archived or deleted since is no longer among them.
  const known = new Set(goals.map(({ id }) => id));
  return filter
    .split(',')
    .map((id) => id.trim())
    .filter((id) => known.has(id));
}
