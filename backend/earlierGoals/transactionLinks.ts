import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Cause, Changes } from '../transactions/writes.ts';
import { loadAllocationsOfGoal } from './allocations.ts';
import { loadEarlierGoal } from './earlierGoals.ts';

/** Whoever links transactions, by hand, in bulk, in a split or by a rule: their accounts have to serve the goal. */
async function checkLinks(scope: Scope, ids: string[]) {
  const linked = await scope.db
    .selectFrom('earlierGoal')
    // SQLite keeps to this order. Most households have no such goal, and then no transaction is looked at.
    .crossJoin('transaction')
    .select(['accountId', 'earlierGoal.id as goalId'])
    .distinct()
    .whereRef('earlierGoalId', '=', 'earlierGoal.id')
    .where(isAmong('transaction.id', ids))
    .execute();
  for (const [goalId, transactions] of Map.groupBy(linked, (transaction) => transaction.goalId)) {
    const goal = await loadEarlierGoal(scope, goalId);
    if (!goal || goal.archivedAt) throw new Refusal('This goal could not be found.', { field: 'goalId' });
    const served = new Set((await loadAllocationsOfGoal(scope, goalId)).map(({ accountId }) => accountId));
    if (transactions.some(({ accountId }) => !served.has(accountId))) {
      throw new Refusal(`${goal.name} doesn’t use this account. Assign it to the goal first.`, { field: 'goalId' });
    }
  }
}

export const onTransactionsAdded = (scope: Scope, ids: string[]) => checkLinks(scope, ids);

export async function onTransactionsChanged(scope: Scope, ids: string[], changes: Changes, _cause: Cause) {
  if (changes.earlierGoalId) await checkLinks(scope, ids);
}
