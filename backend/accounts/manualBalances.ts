import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import { isAmong } from '../frame/search.ts';
import { loadAccount, type Account } from './accounts.ts';
import { INVESTMENT_TYPE } from './accountTypes.ts';
import { findLastTold, loadHistory, markBalanceUpdated, notAfterToday, updateBalances } from './balances.ts';
import { fromDayNumber } from './days.ts';
import { keepMoves } from './keptMoves.ts';

/** Whether the household itself says what the balance is, so that it can follow what is entered. */
export const hasManualBalance = ({ isManual, trackingMethod }: Account) => isManual && trackingMethod !== 'holdings';

/** Types of accounts that are worth what somebody says, whatever was paid for them. */
const VALUED: readonly string[] = [INVESTMENT_TYPE, 'real_estate', 'vehicle', 'valuables'];

/** The day on which a transaction of a bank or a file moves its account's balance, or null if it moves none. */
export const dayInBalance = (scope: Scope, { type }: Account, date: string) =>
  VALUED.includes(type) ? null : notAfterToday(scope, date);

/** The columns of a transaction that somebody types in, and that is to move its account's balance. */
export const typedInBalance = async (scope: Scope, { id }: Account, date: string) => ({
  inBalanceFrom: notAfterToday(scope, date),
  toldBefore: (await findLastTold(scope, id))?.number ?? 0,
});

/** Finds the accounts whose balance nobody has told, so that it is only the sum of their transactions. */
export const loadIsSum = defineLoader(async ({ db }, accountIds) => {
  const rows = await db
    .selectFrom('account')
    .select('id')
    .where('id', 'in', accountIds)
    .where('isManual', '=', true)
    .where(({ exists, not, selectFrom }) =>
      not(exists(selectFrom('toldBalance').select('number').whereRef('accountId', '=', 'account.id'))),
    )
    .where(({ exists, selectFrom }) =>
      exists(
        selectFrom('transaction')
          .select('transaction.id')
          .whereRef('accountId', '=', 'account.id')
          .where('inBalanceFrom', 'is not', null),
      ),
    )
    .execute();
  return new Map(rows.map(({ id }) => [id, true]));
});

/**
 * Has transactions from before an account's first balance count in the balances of their days. An earlier release left them out,
 * unless somebody wanted them to move the balance of today.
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
    .where('toldBefore', 'is', null)
    .where('parentId', 'is', null)
    .where(({ eb, or }) => or([eb('isManual', '=', false), eb('arrivalId', '!=', '')]))
    .execute();
}

/** Has the balances of accounts that are kept by hand follow what has come or gone. Those of others are told by their banks. */
export async function followMoves(scope: Scope, accountIds: Iterable<string>) {
  for (const id of new Set(accountIds)) {
    if (!(await loadAccount(scope, id))?.isManual) continue;
    await updateBalances(scope, id);
    await markBalanceUpdated(scope, id);
  }
}

/** Has typed-in transactions move the balance on another day. Others stay on their day of booking, whatever date people give them. */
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
 * Runs a change by which money moves to another day, comes to other amounts, or to 0 where transactions go. In an account that is
 * linked, the bank knows what is there, so what people do moves no balance.
 */
export async function movingBalances(
  scope: Scope,
  ids: string[],
  change: () => Promise<unknown>,
  { cents }: { cents?: number },
) {
  const moving = scope.db.selectFrom('transaction').where(isAmong('id', ids)).where('inBalanceFrom', 'is not', null);
  const accounts = await moving.select('accountId').distinct().execute();
  const accountIds = accounts.map(({ accountId }) => accountId);
  if (cents !== undefined) await keepMoves(scope, ids, cents);
  await change();
  await followMoves(scope, accountIds);
}
