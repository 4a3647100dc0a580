import type { DateTime } from 'luxon';
import { parseISODate } from '../dates';
import type { Maybe } from '../guards';

type Archivable = { archivedAt?: Maybe<string> };
type Prioritized = { priority?: Maybe<number> };

/** A goal counts until the end of the month in which it was archived. */
export const isGoalActiveAtDate = ({ archivedAt }: Archivable, month: DateTime) =>
  !archivedAt || parseISODate(archivedAt) >= month.startOf('month');

export const filterOutGoalsArchivedBeforeDate = <Goal extends Archivable>(goals: readonly Goal[], month: DateTime) =>
  goals.filter((goal) => isGoalActiveAtDate(goal, month));

/** The first priority is 1. Goals without one come last. */
export const sortGoalsByPriority = <Goal extends Prioritized>(goals: readonly Goal[]) =>
  [...goals].sort((a, b) => (a.priority ?? Infinity) - (b.priority ?? Infinity) || 0);
