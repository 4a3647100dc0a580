import { loadAccount } from '../accounts/accounts.ts';
import { moveBalance } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { findInstitution, loadCredential } from '../institutions/institutions.ts';
import { addSyncedCash } from '../investments/holdings.ts';
import { syncTransactions } from '../transactions/sync.ts';
import { canBeRefreshed } from './refreshes.ts';

async function hasFailedBefore({ db }: Scope, credentialId: string) {
  const accounts = db.selectFrom('account').select('id').where('credentialId', '=', credentialId);
  const failures = db.selectFrom('accountRefresh').select('id').where('outcome', '=', 'errored');
  return Boolean(await failures.where('accountId', 'in', accounts).executeTakeFirst());
}

/** A connection that has broken stays so until somebody repairs it. */
async function isBroken(scope: Scope, { id, institutionId, updateRequired }: Row<'credential'>) {
  if (updateRequired) return true;
  if (!findInstitution(institutionId)?.dropsConnection || (await hasFailedBefore(scope, id))) return false;
  await scope.db.updateTable('credential').set({ updateRequired: true }).where('id', '=', id).execute();
  await tellOfConnection(scope, id, 'broken');
  return true;
}

async function fetchAccount(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  const credential = await loadCredential(scope, account?.credentialId);
  if (!account || !credential || !(await canBeRefreshed(scope, account))) return { outcome: 'skipped' as const };
  if (await isBroken(scope, credential)) return { outcome: 'errored' as const };

  const { count, cents, postedCount } = await syncTransactions(scope, accountId);
  if (account.trackingMethod === 'holdings') await addSyncedCash(scope, accountId, cents);
  else await moveBalance(scope, accountId, scope.today(), cents);
  return { outcome: 'completed' as const, newTransactionCount: count, updatedTransactionCount: postedCount };
}

/** Brings what a repaired connection has missed, while its member waits. */
export async function syncConnection(scope: Scope, credentialId: string) {
  const accounts = await scope.db.selectFrom('account').select('id').where('credentialId', '=', credentialId).execute();
  for (const { id } of accounts) await fetchAccount(scope, id);
}

/** Stands in for the data providers. No timer runs: what has come due is delivered at the household's next request. */
export async function deliverDueRefreshes(scope: Scope) {
  const due = await scope.db
    .selectFrom('accountRefresh')
    .select(['id', 'accountId'])
    .where('outcome', 'is', null)
    .where('endsAt', '<=', scope.now().toISOString())
    .execute();
  for (const { id, accountId } of due) {
    const result = await fetchAccount(scope, accountId);
    await scope.db.updateTable('accountRefresh').set(result).where('id', '=', id).execute();
  }
}
