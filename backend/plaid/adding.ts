import { partition } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { findKnown } from '../transactions/known.ts';
import { takeInEntries, takeOverTyped } from '../transactions/sync.ts';
import { removeTransactions, type Cause } from '../transactions/writes.ts';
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

/** Makes what people had typed in their bank's own, once that tells of it. Gives the transactions' ids by Plaid's. */
async function takeOverAllTyped(scope: Scope, accounts: Accounts, told: Told[]) {
  const matched = new Map<string, string>();
  const byAccount = Map.groupBy(told, ({ accountId }) => accountId);
  for (const account of accounts.values()) {
    const found = await takeOverTyped(scope, account, byAccount.get(account.id) ?? []);
    for (const [{ plaidId }, { id }] of found) matched.set(plaidId, id);
  }
  return matched;
}

/** What a bank has told anew, with what was known of it. */
interface Corrected {
  entry: Told;
  before: Row<'plaidTransaction'>;
  row: Row<'transaction'>;
}

/** Finds those pending transactions that can go without taking notes, splits, files, tags or a goal's spending with them. */
async function findBare({ db }: Scope, rows: Row<'transaction'>[]) {
  const bare = await db
    .selectFrom('transaction')
    .select('id')
    .where(isAmong('id', rows))
    .where(({ and, not, exists, selectFrom }) =>
      and([
        and({ pending: true, hasSplits: false, notes: null }),
        ...(['attachment', 'transactionTag', 'savingsGoalEvent'] as const).map((table) =>
          not(exists(selectFrom(table).select('transactionId').whereRef('transactionId', '=', 'transaction.id'))),
        ),
      ]),
    )
    .execute();
  return new Set(bare.map(({ id }) => id));
}

/**
 * Puts what was typed in in the place of the bank's pending transaction, once both come to the same: a dinner is pending without its
 * tip. Gives the typed ones' ids by Plaid's.
 */
export async function putTypedFirst(scope: Scope, accounts: Accounts, corrected: Corrected[]) {
  const isBare = await findBare(
    scope,
    corrected.flatMap(({ before, row }) => (before.wasTyped ? [] : row)),
  );
  const replaceable = corrected.filter(({ row }) => isBare.has(row.id));
  const typed = await takeOverAllTyped(
    scope,
    accounts,
    replaceable.map(({ entry }) => entry),
  );
  for (const { entry, before, row } of replaceable) {
    const transactionId = typed.get(entry.plaidId);
    if (!transactionId) continue;
    await removeTransactions(scope, [row.id], 'refresh');
    await scope.db
      .updateTable('plaidTransaction')
      .set({ ...toRow(entry), transactionId, wasTyped: true })
      .where('plaidId', '=', before.plaidId)
      .execute();
  }
  return typed;
}

/**
 * Adds what the household hasn't heard of, but for what its accounts have already. Gives what is new in them, and what was typed in.
 */
export async function addTold(scope: Scope, accounts: Accounts, told: Told[], isPast: (accountId: string) => boolean) {
  const earlier = await matchEarlier(scope, told);
  const unknown = told.filter(({ plaidId }) => !earlier.has(plaidId));
  const typed = await takeOverAllTyped(scope, accounts, unknown);
  const added = told.map((entry) => {
    const { plaidId } = entry;
    return { ...entry, id: earlier.get(plaidId) ?? typed.get(plaidId) ?? newId() };
  });
  const fresh = added.filter(({ plaidId }) => !earlier.has(plaidId) && !typed.has(plaidId));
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
    added.flatMap((entry) =>
      isKept.has(entry.id) ? { ...toRow(entry), transactionId: entry.id, wasTyped: typed.has(entry.plaidId) } : [],
    ),
  );
  return {
    added: fresh.filter(({ id }) => isKept.has(id)),
    takenOver: unknown.filter(({ plaidId }) => typed.has(plaidId)),
  };
}
