import { loadAccount } from '../accounts/accounts.ts';
import { moveBalance } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { loadInstitution } from '../institutions/institutions.ts';
import { addSyncedCash } from '../investments/holdings.ts';
import { syncTransactions } from '../transactions/sync.ts';
import { canBeRefreshed } from './refreshes.ts';

async function hasFailedBefore({ db }: Scope, accountId: string) {
  const failures = db.selectFrom('accountRefresh').select('id').where('outcome', '=', 'errored');
  return Boolean(await failures.where('accountId', '=', accountId).executeTakeFirst());
}

async function fetchAccount(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  if (!account || !canBeRefreshed(account)) return { outcome: 'skipped' as const };

  const institution = await loadInstitution(scope, account.credentialId);
  const updateRequired = Boolean(institution?.dropsConnection) && !(await hasFailedBefore(scope, accountId));
  await scope.db.updateTable('credential').set({ updateRequired }).where('id', '=', account.credentialId).execute();
  if (updateRequired) return { outcome: 'errored' as const };

  const { count, cents, postedCount } = await syncTransactions(scope, accountId);
  if (account.trackingMethod === 'holdings') await addSyncedCash(scope, accountId, cents);
  else await moveBalance(scope, accountId, scope.today(), cents);
  return { outcome: 'completed' as const, newTransactionCount: count, updatedTransactionCount: postedCount };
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
