import { expressionBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { hasArrived } from '../transactions/filters.ts';
import { readIds } from '../transactions/selection.ts';
import { linkTransactions } from './transactionLinks.ts';

const eb = expressionBuilder<Tables, 'transaction'>();

/** Gives transactions to a goal by a rule. Those that are still out of sight move no money before they are seen. */
export async function linkByRule(scope: Scope, ids: string[], goalId: string) {
  const { db } = scope;
  const waiting = new Set(
    await readIds(db.selectFrom('transaction').where(isAmong('id', ids)).where(eb.not(hasArrived))),
  );
  await db
    .deleteFrom('savingsGoalArrival')
    .where(isAmong('transactionId', [...waiting]))
    .execute();
  await insertMany(
    db,
    'savingsGoalArrival',
    [...waiting].map((transactionId) => ({ transactionId, goalId })),
  );
  const others = ids.filter((id) => !waiting.has(id));
  if (others.length > 0) await linkTransactions(scope, others, { goalId, skipUnsupported: true });
}

/** Does what rules have chosen for transactions that have come into sight. */
export async function linkArrived(scope: Scope) {
  const { db } = scope;
  const links = await db
    .deleteFrom('savingsGoalArrival')
    .where(({ exists, selectFrom }) =>
      exists(selectFrom('transaction').select('id').whereRef('id', '=', 'transactionId').where(hasArrived)),
    )
    .returning(['transactionId', 'goalId'])
    .execute();
  for (const [goalId, ofGoal] of Map.groupBy(links, (link) => link.goalId)) {
    const ids = ofGoal.map(({ transactionId }) => transactionId);
    await linkTransactions(scope, ids, { goalId, skipUnsupported: true });
  }
}
