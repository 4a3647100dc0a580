import { listAccounts, loadAccount } from '../accounts/accounts.ts';
import { addToBalances, markBalanceUpdated } from '../accounts/balances.ts';
import type { Context, Scope } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { findInstitution, isAtPlaid, loadCredential } from '../institutions/institutions.ts';
import { addSyncedCash } from '../investments/holdings.ts';
import { bookPending, takeInEntries } from '../transactions/sync.ts';
import { canBeRefreshed } from './refreshes.ts';
import { askProvider } from './standInProvider.ts';

/** After a day, the app says that a connection needs an update. One that fails has two more tries until then. */
const UPDATE_EVERY_MS = 8 * HOUR_MS;

/** Takes in what an account's provider has to tell. That it is nothing counts as an update too. */
async function updateAccount(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  const credential = await loadCredential(scope, account?.credentialId);
  if (!account || !credential || !(await canBeRefreshed(scope, account))) return { outcome: 'skipped' as const };
  // A real one has a job of its own, which should have ended this by now.
  if (credential.updateRequired || isAtPlaid(credential.institutionId)) return { outcome: 'errored' as const };

  const { entries, moves } = await askProvider(scope, accountId);
  const updatedTransactionCount = await bookPending(scope, accountId);
  const newTransactionCount = await takeInEntries(scope, [{ account, entries }], 'refresh');
  if (moves.length === 0) await markBalanceUpdated(scope, accountId);
  else if (account.trackingMethod === 'holdings') await addSyncedCash(scope, accountId, moves);
  else await addToBalances(scope, accountId, moves);
  return { outcome: 'completed' as const, newTransactionCount, updatedTransactionCount };
}

/** Brings what a connection has missed, while its member waits. */
export async function updateConnection(scope: Scope, credentialId: string) {
  const accounts = await scope.db.selectFrom('account').select('id').where('credentialId', '=', credentialId).execute();
  for (const { id } of accounts) await updateAccount(scope, id);
}

async function hasFailedBefore({ db }: Scope, credentialId: string) {
  const accounts = db.selectFrom('account').select('id').where('credentialId', '=', credentialId);
  const failures = db.selectFrom('accountRefresh').select('id').where('outcome', '=', 'errored');
  return Boolean(await failures.where('accountId', 'in', accounts).executeTakeFirst());
}

/** One stand-in institution loses its connection when a member first asks it, to show what that is like. */
async function loseConnection(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  const credential = await loadCredential(scope, account?.credentialId);
  if (!credential || credential.updateRequired || !findInstitution(credential.institutionId)?.dropsConnection) return;
  if (await hasFailedBefore(scope, credential.id)) return;
  await scope.db.updateTable('credential').set({ updateRequired: true }).where('id', '=', credential.id).execute();
  await tellOfConnection(scope, credential.id, 'broken');
}

/** No timer runs for what members ask for: what has come due is delivered at the household's next request. */
export async function deliverDueRefreshes(scope: Context) {
  const due = await scope.db
    .selectFrom('accountRefresh')
    .select(['id', 'accountId'])
    .where('outcome', 'is', null)
    .where('endsAt', '<=', scope.now().toISOString())
    .execute();
  for (const { id, accountId } of due) {
    await loseConnection(scope, accountId);
    const result = await updateAccount(scope, accountId);
    await scope.db.updateTable('accountRefresh').set(result).where('id', '=', id).execute();
  }
}

/** Tests set clocks and count on what accounts hold, so there the banks speak by themselves only where a test asks for it. */
const isQuiet = ({ services: { settings, controls }, householdId }: JobScope) =>
  settings.testControls && !controls.admit({ householdId }, { name: keepUpToDate.name });

/** Keeps healthy connections up to date, whether or not anybody looks. */
export const keepUpToDate = defineJob({
  name: 'refresh.keepUpToDate',
  everyMs: UPDATE_EVERY_MS,
  startsWithServer: true,
  async run({ transact, signal }) {
    const accounts = await transact((scope) => (isQuiet(scope) ? [] : listAccounts(scope, { includeManual: false })));
    const failures: unknown[] = [];
    for (const { id } of accounts) {
      signal.throwIfAborted();
      // Each by itself, so that others go first and one bank's trouble is no other's.
      await transact((scope) => updateAccount(scope, id)).catch((error: unknown) => failures.push(error));
    }
    if (failures.length > 0) throw new AggregateError(failures, 'Some accounts could not be updated');
  },
});

/** For accounts that take part again. */
export const updateSoon = (scope: Scope) => scope.schedule(keepUpToDate, null, { key: 'regular' });
