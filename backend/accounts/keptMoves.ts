import { sql, type Insertable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';

/**
 * Has balances stay as they are although transactions are about to go, or to come to another amount: the difference is kept beside
 * them. With `cents`, people give them that amount, or 0 as they delete them, and only linked accounts keep theirs. Without, old
 * history is cleared away.
 */
export async function keepMoves({ db }: Scope, ids: string[], cents?: number) {
  const isCleared = cents === undefined;
  const goneWith = sql<string | null>`${isCleared ? newId() : cents === 0 ? sql.ref('id') : null}`;
  const linked = db.selectFrom('account').select('id').where('isManual', '=', false);
  await db
    .insertInto('keptMove')
    .columns(['transactionId', 'accountId', 'arrivalId', 'inBalanceFrom', 'toldBefore', 'cents', 'goneWith'])
    .expression(
      db
        .selectFrom('transaction')
        .select(['id', 'accountId', 'arrivalId', 'inBalanceFrom', 'toldBefore'])
        .select((eb) => [eb('cents', '-', cents ?? 0).as('cents'), goneWith.as('goneWith')])
        .where(isAmong('id', ids))
        .where('inBalanceFrom', 'is not', null)
        .where('pending', '=', false)
        .$if(!isCleared, (query) => query.where('accountId', 'in', linked)),
    )
    .execute();
}

/**
 * Has old transactions count once in the balances when they come again, as with a file that is read anew after they were cleared
 * away. Whatever arrives for the days of what had gone takes its place.
 */
export async function countOnce({ db }: Scope, arrived: readonly Insertable<Tables['transaction']>[]) {
  const gone = await db
    .selectFrom('keptMove')
    .select(['accountId', 'arrivalId'])
    .select(({ fn }) => [fn.min('inBalanceFrom').as('first'), fn.max('inBalanceFrom').as('last')])
    .where(isAmong('accountId', [...new Set(arrived.map(({ accountId }) => accountId))]))
    .where('goneWith', 'is not', null)
    .groupBy(['accountId', 'arrivalId', 'goneWith'])
    .orderBy('goneWith', 'desc')
    .execute();
  const takenOff = arrived.flatMap(({ id, accountId, arrivalId = '', inBalanceFrom: day, toldBefore, cents }) => {
    const former = gone.find((each) => each.accountId === accountId && day && each.first <= day && day <= each.last);
    if (!former || !day) return [];
    const move = { transactionId: id, accountId, arrivalId, inBalanceFrom: day, toldBefore, cents: -cents };
    return { ...move, inPlaceOf: former.arrivalId };
  });
  await insertMany(db, 'keptMove', takenOff);
}

/** Forgets what is kept of a file, and gives the accounts that it moved. */
export async function forgetMoves({ db }: Scope, arrivalId: string) {
  const forgotten = await db
    .deleteFrom('keptMove')
    .where(({ eb, or }) => or([eb('arrivalId', '=', arrivalId), eb('inPlaceOf', '=', arrivalId)]))
    .returning('accountId')
    .execute();
  return forgotten.map(({ accountId }) => accountId);
}
