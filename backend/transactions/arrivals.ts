import { chunk } from 'es-toolkit';
import { redrawBalances, tellOfComingOrGoing } from '../accounts/balances.ts';
import { countEarlier } from '../accounts/manualBalances.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived, isOfArrival } from './filters.ts';
import { findPairs, listPairsOf, sortPairs } from './pairs.ts';
import { readIds } from './selection.ts';
import { insertTransactions, type IsUnknown, type NewTransaction } from './writes.ts';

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
  },
});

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
export async function addToArrival(scope: Scope, arrived: NewTransaction[], arrivalId: string, isUnknown?: IsUnknown) {
  const rows = arrived.map((row) => ({ ...row, arrivalId }));
  await insertTransactions(scope, rows, 'firstImport', isUnknown);
  const ids = rows.map(({ id }) => id);
  for (const feature of scope.features) await feature.onTransactionsWaiting?.(scope, ids);
}

/** Finds the other halves of what has come with an arrival, for `endArrival` to count them as moved. */
export async function pairArrival(transact: Transact<JobScope>, id: string) {
  const ids = await transact((scope) => readIds(selectArrived(scope, id)));
  for (const some of chunk(ids, IDS_PER_STEP)) await transact((scope) => findPairs(scope, some));
}

async function readAccountIds({ db }: Scope, id: string) {
  const rows = await db
    .selectFrom('transactionTotal')
    .select('accountId')
    .distinct()
    .where('arrivalId', '=', id)
    .execute();
  return rows.map(({ accountId }) => accountId);
}

/** Reads what `endArrival` has to know of all that has come. Nobody changes it while it waits, so this can be done before. */
export const readArrival = async (scope: Scope, id: string) => ({
  accountIds: await readAccountIds(scope, id),
  ids: await readIds(selectArrived(scope, id)),
});

/** Brings all that came with an arrival into sight at one moment. */
export async function endArrival(scope: Scope, id: string, arrival: Awaited<ReturnType<typeof readArrival>>) {
  const { accountIds, ids } = arrival;
  if (!(await isWaiting(scope, id))) return;
  await forgetArrival(scope, id);
  if (ids.length === 0) return;
  for (const accountId of accountIds) {
    await countEarlier(scope, accountId);
    await redrawBalances(scope, accountId);
  }
  await sortPairs(scope, await listPairsOf(scope, id), 'firstImport');
  await tellOfComingOrGoing(scope);
  for (const feature of scope.features) {
    if (!feature.onTransactionsWaiting) await feature.onTransactionsAdded?.(scope, ids, 'firstImport');
  }
  await scope.schedule(followArrival, { id });
}

/** Has transactions stay, with their parts, when the file is taken back that had brought them. */
export const keepWithoutFile = ({ db }: Scope, ids: readonly string[]) =>
  db
    .updateTable('transaction')
    .set({ arrivalId: '' })
    .where(({ or }) => or([isAmong('id', ids), isAmong('parentId', ids)]))
    .execute();

/** Leaves what others have told as well to those. Gives its ids. */
async function leaveToOthers(scope: Scope, id: string) {
  const ids = await readIds(selectArrived(scope, id));
  let kept: string[] = [];
  for (const feature of scope.features) kept = kept.concat((await feature.listOwnTransactions?.(scope, ids)) ?? []);
  if (kept.length > 0) await keepWithoutFile(scope, kept);
  return kept;
}

/**
 * Takes all that came with an arrival out of sight again, at one moment. Its rows can then be deleted little by little. Gives
 * those that stay, since others have told them too.
 */
export async function takeBackArrival(scope: Scope, id: string) {
  if (await isWaiting(scope, id)) return [];
  const kept = await leaveToOthers(scope, id);
  const ids = await readIds(selectArrived(scope, id));
  for (const feature of scope.features) await feature.beforeTransactionsDeleted?.(scope, ids, 'byHand');
  const accountIds = await readAccountIds(scope, id);
  await beginArrival(scope, id);
  for (const accountId of accountIds) await redrawBalances(scope, accountId);
  return kept;
}
