import { sumBy } from 'es-toolkit';
import { listAccounts, type Account } from '../accounts/accounts.ts';
import { cutHistory, loadHistory, replaceTold } from '../accounts/balances.ts';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { History } from '../accounts/dailyBalances.ts';
import type { Scope } from '../frame/context.ts';
import type { DeleteSyncedSnapshotsInput } from '../generated/resolvers.ts';
import { requireCount } from './oldTransactions.ts';

/** The histories of synced accounts that go back to before today. Today's balance is never history. */
async function listSyncedHistories(scope: Scope) {
  const today = toDayNumber(scope.today());
  const accounts = (await listAccounts(scope)).filter(({ isManual }) => !isManual);
  const histories: { account: Account; history: History }[] = [];
  for (const account of accounts) {
    const history = await loadHistory(scope, account.id);
    if (history && history.firstDay < today) histories.push({ account, history });
  }
  return histories;
}

/** What a deletion shortens, and the first day that each of them keeps. A snapshot is one day of one account. */
async function findOldSnapshots(scope: Scope, beforeDate: string) {
  const firstKeptDay = Math.min(toDayNumber(beforeDate), toDayNumber(scope.today()));
  const shortened = (await listSyncedHistories(scope)).filter(({ history }) => history.firstDay < firstKeptDay);
  const count = sumBy(shortened, ({ history }) => firstKeptDay - history.firstDay);
  return { shortened, firstKeptDay, count };
}

export async function findOldestSnapshotDay(scope: Scope) {
  const firstDays = (await listSyncedHistories(scope)).map(({ history }) => history.firstDay);
  return firstDays.length > 0 ? fromDayNumber(Math.min(...firstDays)) : null;
}

export const countOldSnapshots = async (scope: Scope, beforeDate: string) =>
  (await findOldSnapshots(scope, beforeDate)).count;

/** Deletes what the preview counted, or nothing if that has changed. */
export async function deleteOldSnapshots(
  scope: Scope,
  { beforeDate, expectedAffectedSnapshotsCount }: DeleteSyncedSnapshotsInput,
) {
  const { shortened, firstKeptDay, count } = await findOldSnapshots(scope, beforeDate);
  requireCount(count, expectedAffectedSnapshotsCount, 'account snapshots');
  for (const { account, history } of shortened) {
    const balancesKeptFrom = fromDayNumber(firstKeptDay);
    await scope.db.updateTable('account').set({ balancesKeptFrom }).where('id', '=', account.id).execute();
    await replaceTold(scope, account.id, cutHistory(history, firstKeptDay));
  }
}
