import type { Insertable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader, defineLoader, defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';

export type GoalEvent = Row<'savingsGoalEvent'>;

type NewEvent = Insertable<Tables['savingsGoalEvent']>;

/** Adds events of today, out of the budget, unless they say otherwise. */
export async function addEvents(
  scope: Scope,
  events: (Pick<NewEvent, 'goalId' | 'accountId' | 'type' | 'cents'> & Partial<NewEvent>)[],
) {
  const [createdAt, date] = [scope.now().toISOString(), scope.today()];
  const rows = events.map((event) => ({
    transactionId: null,
    notes: null,
    includeInBudget: false,
    isInitial: false,
    isExternal: false,
    isSplit: false,
    id: newId(),
    date,
    createdAt,
    ...event,
  }));
  await insertMany(scope.db, 'savingsGoalEvent', rows);
  return rows.map(({ id }) => id);
}

const loadEvent = defineRowLoader(({ db }, ids) =>
  db.selectFrom('savingsGoalEvent').selectAll().where('id', 'in', ids).execute(),
);

export const requireEvent = async (scope: Scope, id: string) => found(await loadEvent(scope, id), 'event');

/** A goal's events, the newest first. */
export const loadEventsOfGoal = defineListLoader(
  ({ db }, goalIds) =>
    db
      .selectFrom('savingsGoalEvent')
      .selectAll()
      .where('goalId', 'in', goalIds)
      .where('isSplit', '=', false)
      .orderBy('date', 'desc')
      .orderBy('createdAt', 'desc')
      .orderBy('id', 'desc')
      .execute(),
  ({ goalId }) => goalId,
);

/** By transaction. The original of a split still has its own, with which the split form fills a new part. */
const loadEventsOfTransaction = defineListLoader(
  ({ db }, transactionIds) =>
    db.selectFrom('savingsGoalEvent').selectAll().where('transactionId', 'in', transactionIds).execute(),
  ({ transactionId }) => transactionId,
);

export const loadEventOfTransaction = async (scope: Scope, transactionId: string) =>
  (await loadEventsOfTransaction(scope, transactionId))[0] ?? null;

/** By transaction, whose account may have been deleted since. */
export const loadMerchantName = defineLoader<string>(async ({ db }, transactionIds) => {
  const rows = await db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'transaction.merchantId')
    .select(['transaction.id', 'merchant.name'])
    .where('transaction.id', 'in', transactionIds)
    .execute();
  return new Map(rows.map(({ id, name }) => [id, name]));
});
