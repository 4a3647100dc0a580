import type { Scope } from './context.ts';

export interface Rewriting {
  /** What comes back counts in this month and later, for which nothing was settled without it. Absent for the present one. */
  openSince?: string;
  /** Whether the household wants to forget its past, so that nothing else of it should stay either. */
  isForgotten?: boolean;
  /** Whether everything stays there, and only counts otherwise. */
  isMove?: boolean;
  /** The latest day of which anything changes. Absent where that isn't known. */
  until?: string;
  /** The arrival that comes into sight by it, if nothing else changes. */
  arrivalId?: string;
}

/**
 * Runs a change by which a whole part of the past begins or ceases to count, or counts for something else. What features have
 * worked out from it, and what goes on from there, they can settle around it. A correction isn't one.
 */
export async function rewritePast<T>(scope: Scope, rewrite: () => Promise<T>, how: Rewriting = {}) {
  let run = rewrite;
  for (const { aroundRewriting } of scope.features) {
    const inner = run;
    if (aroundRewriting) run = () => aroundRewriting(scope, inner, how);
  }
  return run();
}
