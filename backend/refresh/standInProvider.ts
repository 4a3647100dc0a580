import { loadAccount } from '../accounts/accounts.ts';
import { moveBalance } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { loadInstitution } from '../institutions/institutions.ts';
import { addSyncedCash } from '../investments/holdings.ts';
import { syncTransactions } from '../transactions/sync.ts';
import { canBeRefreshed } from './refreshes.ts';

async function fetchAccount(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  if (!account || !canBeRefreshed(account)) return { outcome: 'skipped' as const };

  if ((await loadInstitution(scope, account.credentialId))?.rejectsSignIn) {
    await scope.db
      .updateTable('credential')
      .set({ updateRequired: true })
      .where('id', '=', account.credentialId)
      .execute();
    return { outcome: 'errored' as const };
  }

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
