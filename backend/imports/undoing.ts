import { deleteAccount } from '../accounts/editing.ts';
import { loadAccount } from '../accounts/accounts.ts';
import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { forgetShownNames } from '../merchants/merchants.ts';
import { forgetArrival, takeBackArrival } from '../transactions/arrivals.ts';
import { deleteTransactions } from '../transactions/writes.ts';
import { forgetBalances } from './balances.ts';
import { handOnRows } from './heirs.ts';
import { changeImport, forgetImport, noteToldByOthers, requireImport } from './imports.ts';
import { listMadeAccounts, removeSomeMade } from './made.ts';
import { hideMadeMerchants, noteGivenMerchants } from './madeMerchants.ts';
import { giveBackSorted } from './sortingKnown.ts';
import { inSteps, isAmongLines, selectNew } from './steps.ts';
import { giveBackTypedAhead } from './typedAhead.ts';

/** Whether anything but this file has come to use an account that it made. */
async function isInUse({ db }: Scope, accountId: string, importId: string) {
  const other = db
    .selectFrom('transaction')
    .select('id')
    .where('accountId', '=', accountId)
    .where('arrivalId', '!=', importId);
  return !!(await other.limit(1).executeTakeFirst());
}

/** Hides all that a file has brought, at one moment. After a restart, there may be nothing left to do. */
async function hide(scope: Scope, importId: string) {
  await handOnRows(scope, importId);
  const updateAll = await forgetBalances(scope, importId);
  await forgetShownNames(scope, importId);
  const kept = await takeBackArrival(scope, importId);
  if (kept.length > 0) await noteToldByOthers(scope, kept, importId);
  await noteGivenMerchants(scope, await requireImport(scope, importId));
  await hideMadeMerchants(scope, importId);
  await updateAll();
  for (const id of await listMadeAccounts(scope, importId)) {
    const account = await loadAccount(scope, id);
    if (account && !account.deletedAt && !(await isInUse(scope, id, importId))) await deleteAccount(scope, id);
  }
}

/** Deletes the transactions that these rows had brought. */
async function clear(scope: Scope, importId: string, lines: readonly number[]) {
  const rows = await selectNew(scope, importId).where(isAmongLines(lines)).select('transactionId').execute();
  await deleteTransactions(
    scope,
    rows.map(({ transactionId }) => transactionId),
  );
  await scope.db.deleteFrom('fileImportRow').where('importId', '=', importId).where(isAmongLines(lines)).execute();
}

/**
 * Takes back all that a file has brought, whatever was changed since, with the merchants, accounts, categories and tags
 * that it made and that nothing else uses.
 */
export async function undo(transact: Transact<JobScope>, importId: string) {
  // As long as their biller has other payments, its bill stays there.
  await transact((scope) => giveBackTypedAhead(scope, importId));
  await transact((scope) => hide(scope, importId));
  await inSteps(
    transact,
    (scope) => selectNew(scope, importId).where('entry', 'is', null),
    (scope, lines) => clear(scope, importId, lines),
  );
  await giveBackSorted(transact, importId);
  while (await transact((scope) => removeSomeMade(scope, importId)));
  await transact(async (scope) => {
    const { errorMessage } = await requireImport(scope, importId);
    await forgetArrival(scope, importId);
    // One that has failed by itself is still to be told of.
    if (errorMessage) await changeImport(scope, importId, { status: 'failed', doneCount: 0 });
  });
  await transact(async (scope) => {
    if ((await requireImport(scope, importId)).status !== 'failed') await forgetImport(scope, importId);
  });
}
