import { expressionBuilder, sql } from 'kysely';
import { inBatches, ROWS_PER_SUM } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { SEARCH_KEYS, TOTAL_KEYS, totalKeyOf } from './tables.ts';

/** Takes these transactions and their parts from the running totals. */
async function takeFromTotals({ db }: Scope, ids: string[]) {
  const isGone = expressionBuilder<Tables, 'transaction'>().or([isAmong('id', ids), isAmong('parentId', ids)]);
  for (const [table, columns] of [
    ['transactionTotal', TOTAL_KEYS],
    ['searchTotal', SEARCH_KEYS],
  ] as const) {
    const keys = columns.map((column) => ({ column, value: sql.raw<string>(totalKeyOf(column)) }));
    const gone = db
      .selectFrom('transaction')
      .select(keys.map(({ column, value }) => value.as(column)))
      .select(({ fn }) => [fn.countAll<number>().as('goneCount'), fn.sum<number>('cents').as('goneCents')])
      .where('hasSplits', '=', false)
      .where(isGone)
      .groupBy(keys.map(({ value }) => value));
    await db
      .updateTable(table)
      .from(gone.as('gone'))
      .set({ count: sql`count - goneCount`, cents: sql`cents - goneCents` })
      .where((eb) => eb.and(columns.map((column) => eb(sql.ref(`${table}.${column}`), '=', sql.ref(`gone.${column}`)))))
      .execute();
  }
}

/** Has the running totals follow the deletion of thousands of transactions, which one by one would take much longer. */
export async function deleteInBulk(scope: Scope, ids: string[], remove: (ids: string[]) => Promise<void>) {
  const { db, householdId } = scope;
  await db.insertInto('bulkDeletion').values({ householdId }).execute();
  const takeAndRemove = async (some: string[]) => {
    await takeFromTotals(scope, some);
    await remove(some);
  };
  await inBatches(ids, takeAndRemove, ROWS_PER_SUM);
  await db.deleteFrom('bulkDeletion').execute();
}
