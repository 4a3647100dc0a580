import { addToManualBalances } from '../accounts/manualBalances.ts';
import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { rewritePast, type Rewriting } from '../frame/rewriting.ts';
import { hasArrived, isOfArrival } from './filters.ts';
import { readIds } from './selection.ts';
import { insertTransactions, type NewTransaction } from './writes.ts';

const selectArrived = ({ db }: Scope, id: string) => db.selectFrom('transaction').where(isOfArrival(id));

/** What they add to the balances of manual accounts, day by day. */
const readMoves = (scope: Scope, id: string) =>
  selectArrived(scope, id)
    .select(({ fn }) => ['accountId', 'inBalanceFrom', fn.sum<number>('cents').as('cents')])
    .where('inBalanceFrom', 'is not', null)
    .groupBy(['accountId', 'inBalanceFrom'])
    .execute();

const isWaiting = async ({ db }: Scope, id: string) =>
  !!(await db.selectFrom('arrival').select('id').where('id', '=', id).executeTakeFirst());

/** From here on, what comes with this arrival stays out of sight, as if its accounts were deleted, until `endArrival`. */
export const beginArrival = ({ db }: Scope, id: string) =>
  db
    .insertInto('arrival')
    .values({ id })
    .onConflict((conflict) => conflict.doNothing())
    .execute();

/** For when all its rows are deleted. */
export const forgetArrival = ({ db }: Scope, id: string) => db.deleteFrom('arrival').where('id', '=', id).execute();

/** Adds some of an arrival's transactions. Rules sort them at once; whoever else follows what comes hears of it at the end. */
export async function addToArrival(scope: Scope, arrived: NewTransaction[], arrivalId: string) {
  const rows = arrived.map((row) => ({ ...row, arrivalId }));
  await insertTransactions(scope, rows, 'firstImport');
  const ids = rows.map(({ id }) => id);
  for (const feature of scope.features) await feature.onTransactionsWaiting?.(scope, ids);
}

/**
 * How a part of the past is to be brought into accounts. Nobody has budgeted with what lies before the days that an account
 * had, so it isn't taken from what budgets have carried on. What follows on them is only late.
 */
export async function readPastOf({ db, today }: Scope, accountIds: string[], until: string): Promise<Rewriting> {
  const days: string[] = [];
  for (const accountId of accountIds) {
    const last = await db
      .selectFrom('transaction')
      .select('date')
      .where('accountId', '=', accountId)
      .where(hasArrived)
      .orderBy('date', 'desc')
      .limit(1)
      .executeTakeFirst();
    // Nothing of an account's past was known.
    if (!last) return { until };
    days.push(last.date);
  }
  const [first = ''] = days.sort();
  return first < startOfMonth(today()) ? { until, openSince: startOfMonth(first) } : { until };
}

/**
 * Brings all that came with an arrival into sight at one moment. Gives the first month whose budgets it was taken from, which
 * `takeBackArrival` has to know.
 */
export async function endArrival(scope: Scope, id: string) {
  const thisMonth = startOfMonth(scope.today());
  if (!(await isWaiting(scope, id))) return thisMonth;
  const accounts = await selectArrived(scope, id)
    .select(({ fn }) => ['accountId', fn.max('date').as('until')])
    .groupBy('accountId')
    .execute();
  if (accounts.length === 0) {
    await forgetArrival(scope, id);
    return thisMonth;
  }
  const accountIds = accounts.map(({ accountId }) => accountId);
  const until = accounts.reduce((latest, each) => (each.until > latest ? each.until : latest), '');
  const show = async () => {
    await forgetArrival(scope, id);
    await addToManualBalances(scope, await readMoves(scope, id));
    const ids = await readIds(selectArrived(scope, id));
    for (const feature of scope.features) {
      if (!feature.onTransactionsWaiting) await feature.onTransactionsAdded?.(scope, ids, 'firstImport');
    }
  };
  const past = await readPastOf(scope, accountIds, until);
  await rewritePast(scope, show, past);
  return past.openSince ?? thisMonth;
}

/** Leaves what others have told as well to those. Gives its ids. */
async function leaveToOthers(scope: Scope, id: string) {
  const ids = await readIds(selectArrived(scope, id));
  let kept: string[] = [];
  for (const feature of scope.features) kept = kept.concat((await feature.listOwnTransactions?.(scope, ids)) ?? []);
  if (kept.length === 0) return kept;
  await scope.db
    .updateTable('transaction')
    .set({ arrivalId: '' })
    .where(({ or }) => or([isAmong('id', kept), isAmong('parentId', kept)]))
    .execute();
  return kept;
}

/**
 * Takes all that came with an arrival out of sight again, at one moment. Its rows can then be deleted little by little. Budgets
 * get back what was taken from them since the month `openSince`. Gives those that stay, since others have told them too.
 */
export async function takeBackArrival(scope: Scope, id: string, openSince?: string) {
  if (await isWaiting(scope, id)) return [];
  const kept = await leaveToOthers(scope, id);
  const last = await selectArrived(scope, id)
    .select(({ fn }) => fn.max('date').as('date'))
    .executeTakeFirst();
  const hide = async () => {
    const ids = await readIds(selectArrived(scope, id));
    for (const feature of scope.features) await feature.beforeTransactionsDeleted?.(scope, ids, 'byHand');
    const moves = await readMoves(scope, id);
    await addToManualBalances(
      scope,
      moves.map((move) => ({ ...move, cents: -move.cents })),
    );
    await beginArrival(scope, id);
  };
  await rewritePast(scope, hide, { until: last?.date ?? '', openSince });
  return kept;
}
