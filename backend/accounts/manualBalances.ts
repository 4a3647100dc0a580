import type { Insertable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { loadAccount, type Account } from './accounts.ts';
import { INVESTMENT_TYPE } from './accountTypes.ts';
import { findLastTold, loadHistory, markBalanceUpdated, notAfterToday, redrawBalances } from './balances.ts';
import { fromDayNumber, toDayNumber } from './days.ts';

/** Whether the household itself says what the balance is, so that it can follow what is entered. */
export const hasManualBalance = ({ isManual, trackingMethod }: Account) => isManual && trackingMethod !== 'holdings';

/** What is worth what somebody says, whatever was paid for it. */
const VALUED: readonly string[] = [INVESTMENT_TYPE, 'real_estate', 'vehicle', 'valuables'];

/** The day on which a transaction of a bank or a file moves its account's balance, or null if it moves none. */
export const dayInBalance = (scope: Scope, { type }: Account, date: string) =>
  VALUED.includes(type) ? null : notAfterToday(scope, date);

/** The columns of a transaction that somebody types in, and that is to move its account's balance. */
export const typedInBalance = async (scope: Scope, { id }: Account, date: string) => ({
  inBalanceFrom: notAfterToday(scope, date),
  toldBefore: (await findLastTold(scope, id))?.number ?? 0,
});

/**
 * Has what lies before an account's first balance draw out the past. An earlier release left it out, unless somebody wanted it to
 * move the balance of today.
 */
export async function countEarlier(scope: Scope, accountId: string) {
  const [account, history] = [await loadAccount(scope, accountId), await loadHistory(scope, accountId)];
  if (!account || !history || VALUED.includes(account.type)) return;
  await scope.db
    .updateTable('transaction')
    .set((eb) => ({ inBalanceFrom: eb.ref('date') }))
    .where('accountId', '=', accountId)
    .where('date', '<=', fromDayNumber(history.firstDay))
    .where('inBalanceFrom', 'is', null)
    .where('parentId', 'is', null)
    .where(({ eb, or }) => or([eb('isManual', '=', false), eb('arrivalId', '!=', '')]))
    .execute();
}

/** Has the balances of accounts that are kept by hand follow what has come or gone. Those of others are told by their banks. */
export async function followMoves(scope: Scope, accountIds: Iterable<string>) {
  for (const id of new Set(accountIds)) {
    if (!(await loadAccount(scope, id))?.isManual) continue;
    await redrawBalances(scope, id);
    await markBalanceUpdated(scope, id);
  }
}

/** Transactions stay on their day of booking here, whatever date people give them, but for those that were typed in. */
export const moveTyped = (scope: Scope, ids: string[], date: string) =>
  scope.db
    .updateTable('transaction')
    .set({ inBalanceFrom: notAfterToday(scope, date) })
    .where(isAmong('id', ids))
    .where('inBalanceFrom', 'is not', null)
    .where('isManual', '=', true)
    .where('arrivalId', '=', '')
    .where('accountId', 'in', scope.db.selectFrom('account').select('id').where('isManual', '=', true))
    .execute();

/**
 * Runs a change by which the amounts of transactions come to others, or to 0 as they go, or by which they move to another day. In
 * an account that is linked, the bank knows what is there, so what people do moves no balance.
 */
export async function movingBalances(
  scope: Scope,
  ids: string[],
  change: () => Promise<unknown>,
  { cents, isForgotten = false }: { cents?: number; isForgotten?: boolean },
) {
  const { db } = scope;
  const moving = db.selectFrom('transaction').where(isAmong('id', ids)).where('inBalanceFrom', 'is not', null);
  const accounts = await moving.select('accountId').distinct().execute();
  if (cents !== undefined) {
    const linked = db.selectFrom('account').select('id').where('isManual', '=', false);
    await db
      .insertInto('keptMove')
      .columns(['transactionId', 'accountId', 'arrivalId', 'inBalanceFrom', 'toldBefore', 'cents', 'goneWith'])
      .expression(
        moving
          .where('pending', '=', false)
          .$if(!isForgotten, (query) => query.where('accountId', 'in', linked))
          .select(['id', 'accountId', 'arrivalId', 'inBalanceFrom', 'toldBefore'])
          .select((eb) => [eb('cents', '-', cents).as('cents'), eb.val(cents === 0 ? newId() : null).as('goneWith')]),
      )
      .execute();
  }
  await change();
  if (isForgotten) return;
  await followMoves(
    scope,
    accounts.map(({ accountId }) => accountId),
  );
}

/**
 * Has what comes in the place of old history move nothing more, as when a file is read again whose transactions were cleared away:
 * it is among the days of those.
 */
export async function countOnce({ db }: Scope, rows: readonly Insertable<Tables['transaction']>[]) {
  const gone = await db
    .selectFrom('keptMove')
    .select(({ fn }) => [
      'accountId',
      'arrivalId',
      fn.min('inBalanceFrom').as('first'),
      fn.max('inBalanceFrom').as('last'),
    ])
    .where(isAmong('accountId', [...new Set(rows.map(({ accountId }) => accountId))]))
    .where('goneWith', 'is not', null)
    .groupBy(['accountId', 'arrivalId', 'goneWith'])
    .orderBy('goneWith', 'desc')
    .execute();
  if (gone.length === 0) return;
  const moves = rows.flatMap(({ id, accountId, arrivalId = '', inBalanceFrom, toldBefore, cents }) => {
    if (!inBalanceFrom) return [];
    const former = gone.find(
      (each) => each.accountId === accountId && each.first <= inBalanceFrom && inBalanceFrom <= each.last,
    );
    const move = { transactionId: id, accountId, arrivalId, inBalanceFrom, toldBefore, cents: -cents };
    return former ? { ...move, inPlaceOf: former.arrivalId } : [];
  });
  await insertMany(db, 'keptMove', moves);
}

/** Forgets what still moved balances after the transactions of a file had gone. */
export const forgetKept = ({ db }: Scope, arrivalId: string) =>
  db
    .deleteFrom('keptMove')
    .where(({ eb, or }) => or([eb('arrivalId', '=', arrivalId), eb('inPlaceOf', '=', arrivalId)]))
    .returning('accountId')
    .execute();
