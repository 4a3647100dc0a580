import { createEmitter } from '@common/lib/createEmitter';

import { getSession } from './session';

/** One request may fail for a reason of its own, and a query is sent twice. */
const LEAST_FAILURES = 3;

const starts = createEmitter();
const ends = createEmitter();
let failuresInRow = 0;

export const onOutageStart = starts.subscribe;

/** Follows the moments when the server answers again after it was out of reach. */
export const onOutageEnd = ends.subscribe;

/** To be told how each request went. Those to other hosts don't count. */
export function noteOutcome(url: unknown, hasAnswer: boolean) {
  if (typeof url !== 'string' || !url.startsWith(getSession().apiUrl)) return;
  const hasReturned = hasAnswer && failuresInRow >= LEAST_FAILURES;
  failuresInRow = hasAnswer ? 0 : failuresInRow + 1;
  if (failuresInRow === LEAST_FAILURES) starts.emit();
  if (hasReturned) ends.emit();
}
