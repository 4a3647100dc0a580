import { chunk } from 'es-toolkit';
import { addToManualBalances } from '../accounts/manualBalances.ts';
import type { Scope } from '../frame/context.ts';
import { tellHousehold } from '../frame/householdChanges.ts';
import { defineJob } from '../frame/jobs.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { rewritePast, type Rewriting } from '../frame/rewriting.ts';
import { hasArrived, isOfArrival } from './filters.ts';
import { readIds } from './selection.ts';
import { insertTransactions, type NewTransaction } from './writes.ts';

const selectArrived = ({ db }: Scope, id: string) => db.selectFrom('transaction').where(isOfArrival(id));

const IDS_PER_STEP = 1000;

/** Lets features catch up on a long history that has come into sight, while others write in between. */
export const followArrival = defineJob<{ id: string }>({
  name: 'transactions.followArrival',
  async run({ data: { id }, transact }) {
    const ids = await transact((scope) => readIds(selectArrived(scope, id).where(hasArrived)));
    for (const some of chunk(ids, IDS_PER_STEP)) {
      await transact(async (scope) => {
        for (const feature of scope.features) await feature.afterTransactionsAdded?.(scope, some, 'firstImport');
      });
    }
    await transact((scope) => tellHousehold(scope, 'reviewRecurringStream'));
  },
});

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

/** Reads what `endArrival` has to know of all that has come. Nobody changes it while it waits, so this can be done before. */
export async function readArrival(scope: Scope, id: string) {
  const accounts = await scope.db
    .selectFrom('transactionTotal')
    .select('accountId')
    .distinct()
    .where('arrivalId', '=', id)
    .execute();
  const last = await selectArrived(scope, id)
    .select(({ fn }) => fn.max('date').as('date'))
    .executeTakeFirst();
  return {
    accountIds: accounts.map(({ accountId }) => accountId),
    until: last?.date ?? '',
    ids: await readIds(selectArrived(scope, id)),
  };
}

/**
 * Brings all that came with an arrival into sight at one moment. Gives the first month whose budgets it was taken from, which
 * `takeBackArrival` has to know.
 */
export async function endArrival(scope: Scope, id: string, arrival: Awaited<ReturnType<typeof readArrival>>) {
  const { accountIds, until, ids } = arrival;
  const thisMonth = startOfMonth(scope.today());
  if (!(await isWaiting(scope, id))) return thisMonth;
  if (ids.length === 0) {
    await forgetArrival(scope, id);
    return thisMonth;
  }
  const show = async () => {
    await forgetArrival(scope, id);
    // Somebody may have typed in a balance since, which is right as it is.
    await addToManualBalances(scope, await readMoves(scope, id));
    for (const feature of scope.features) {
      if (!feature.onTransactionsWaiting) await feature.onTransactionsAdded?.(scope, ids, 'firstImport');
    }
  };
  const past = await readPastOf(scope, accountIds, until);
  await rewritePast(scope, show, { ...past, arrivalId: id });
  await scope.schedule(followArrival, { id });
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
