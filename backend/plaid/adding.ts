import { partition } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import { findKnown } from '../transactions/known.ts';
import { takeInEntries } from '../transactions/sync.ts';
import type { Cause } from '../transactions/writes.ts';
import { toRow, type Accounts, type Told } from './told.ts';

/** Finds what accounts that go on with a new connection, or had a file imported, have already. */
export async function matchEarlier({ db }: Scope, told: Told[]) {
  const matched = new Map<string, string>();
  for (const [accountId, entries] of Map.groupBy(told, (entry) => entry.accountId)) {
    const rows = await db
      .selectFrom('transaction')
      .select((eb) => ['id', eb.fn.coalesce('inBalanceFrom', 'date').as('date'), 'cents', 'statement'])
      .where('accountId', '=', accountId)
      .where('parentId', 'is', null)
      .where('isManual', '=', false)
      .where('id', 'not in', (query) =>
        query.selectFrom('plaidTransaction').select('transactionId').where('transactionId', 'is not', null),
      )
      .execute();
    if (rows.length === 0) continue;
    const found = await findKnown(
      entries.map(({ plaidId: id, bookedOn: date, cents, statement: words }) => ({ id, date, cents, words })),
      rows.map(({ statement, ...row }) => ({ ...row, words: statement ?? undefined })),
    );
    for (const [plaidId, id] of found) matched.set(plaidId, id);
  }
  return matched;
}

/** Adds what the household hasn't heard of, but for what its accounts have already. Gives what is new in them. */
export async function addTold(scope: Scope, accounts: Accounts, told: Told[], isPast: (accountId: string) => boolean) {
  const earlier = await matchEarlier(scope, told);
  const added = told.map((entry) => ({ ...entry, id: earlier.get(entry.plaidId) ?? newId() }));
  const fresh = added.filter(({ plaidId }) => !earlier.has(plaidId));
  const [past, present] = partition(fresh, ({ accountId }) => isPast(accountId));
  const takeInAll = (entries: typeof fresh, cause: Cause) => {
    const byAccount = Map.groupBy(entries, ({ accountId }) => accountId);
    const brought = [...accounts.values()].map((account) => ({ account, entries: byAccount.get(account.id) ?? [] }));
    return takeInEntries(scope, brought, cause);
  };
  await takeInAll(past, 'firstImport');
  await takeInAll(present, 'refresh');

  const ids = added.map(({ id }) => id);
  const kept = await scope.db.selectFrom('transaction').select('id').where(isAmong('id', ids)).execute();
  const isKept = new Set(kept.map(({ id }) => id));
  await insertMany(
    scope.db,
    'plaidTransaction',
    added.flatMap((entry) => (isKept.has(entry.id) ? { ...toRow(entry), transactionId: entry.id } : [])),
  );
  return added.filter(({ id, plaidId }) => isKept.has(id) && !earlier.has(plaidId));
}
