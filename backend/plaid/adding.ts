import { partition } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { findKnown } from '../transactions/known.ts';
import { takeInEntries, takeOverTyped } from '../transactions/sync.ts';
import { addTags } from '../transactions/tagging.ts';
import { removeTransactions, type Cause } from '../transactions/writes.ts';
import { toRow, type Accounts, type BankTransaction } from './bankTransactions.ts';

/** Finds which transactions accounts have already, from an earlier link or a file. Gives their ids by Plaid's. */
export async function matchEarlier({ db }: Scope, told: BankTransaction[]) {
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

/** Takes over the transactions that people had typed in before the bank told of them. Gives their ids by Plaid's. */
async function takeOverAllTyped(scope: Scope, accounts: Accounts, told: BankTransaction[]) {
  const matched = new Map<string, string>();
  const byAccount = Map.groupBy(told, ({ accountId }) => accountId);
  for (const account of accounts.values()) {
    const found = await takeOverTyped(scope, account, byAccount.get(account.id) ?? []);
    for (const [{ plaidId }, { id }] of found) matched.set(plaidId, id);
  }
  return matched;
}

/** A transaction whose amount its bank has changed, with what was known of it before. */
interface Corrected {
  entry: BankTransaction;
  before: Row<'plaidTransaction'>;
  row: Row<'transaction'>;
}

/** Finds the pending transactions that can be removed without losing notes, splits, files or a goal's spending. */
async function findRemovable({ db }: Scope, rows: Row<'transaction'>[]) {
  const removable = await db
    .selectFrom('transaction')
    .select('id')
    .where(isAmong('id', rows))
    .where(({ and, not, exists, selectFrom }) =>
      and([
        and({ pending: true, hasSplits: false, notes: null }),
        ...(['attachment', 'savingsGoalEvent'] as const).map((table) =>
          not(exists(selectFrom(table).select('transactionId').whereRef('transactionId', '=', 'transaction.id'))),
        ),
      ]),
    )
    .execute();
  return new Set(removable.map(({ id }) => id));
}

/**
 * Replaces a bank's pending transaction with the one that somebody typed in, once both have the same amount: a dinner is pending
 * without its tip. The typed one gets its tags, which a rule may have added. Gives the ids of the typed ones by Plaid's.
 */
export async function replacePendingByTyped(scope: Scope, accounts: Accounts, corrected: Corrected[]) {
  const removable = await findRemovable(
    scope,
    corrected.flatMap(({ before, row }) => (before.wasTyped ? [] : row)),
  );
  const replaceable = corrected.filter(({ row }) => removable.has(row.id));
  const typed = await takeOverAllTyped(
    scope,
    accounts,
    replaceable.map(({ entry }) => entry),
  );
  for (const { entry, before, row } of replaceable) {
    const transactionId = typed.get(entry.plaidId);
    if (!transactionId) continue;
    const tags = await scope.db
      .selectFrom('transactionTag')
      .select('tagId')
      .where('transactionId', '=', row.id)
      .execute();
    await addTags(
      scope,
      [transactionId],
      tags.map(({ tagId }) => tagId),
    );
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
 * Adds a bank's transactions that are new to the household. Those that its accounts have already, from a file or typed in, are only
 * linked to the bank's. Gives what was added, and what had been typed in.
 */
export async function addBankTransactions(
  scope: Scope,
  accounts: Accounts,
  told: BankTransaction[],
  isPast: (accountId: string) => boolean,
) {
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
