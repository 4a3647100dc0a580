import type { Insertable } from 'kysely';
import { listAccounts, requireAccount } from '../accounts/accounts.ts';
import { inBatches, ROWS_PER_SUM } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { listDoubledTransactions } from '../transactions/doubles.ts';
import { selectMatching, type MatchFilters } from '../transactions/filters.ts';
import { readFirstDay } from '../transactions/records.ts';
import { readIds } from '../transactions/selection.ts';
import { savePast } from './monthEnd.ts';
import { followMonths, readLastWritten } from './past.ts';
import { readSetup } from './setup.ts';
import { readBudgetFilter, selectNoted, sumByMonth } from './spending.ts';

type FormerSpending = Insertable<Tables['formerSpending']>;

export const addFormerSpending = ({ db }: Scope, rows: FormerSpending[]) =>
  inBatches(rows, (batch) =>
    db
      .insertInto('formerSpending')
      .values(batch)
      .onConflict((conflict) =>
        conflict
          .columns(['categoryId', 'month', 'source'])
          .doUpdateSet(({ eb, ref }) => ({ cents: eb('formerSpending.cents', '+', ref('excluded.cents')) })),
      )
      .execute(),
  );

/** Gives a query of the transactions that count in the budget and that a past month has paid. */
async function readPaid(scope: Scope) {
  const [filter, lastMonth] = [await readBudgetFilter(scope), await readLastWritten(scope)];
  return (filters: MatchFilters) =>
    selectMatching(scope, { ...filter, ...filters, endDate: endOfMonth(lastMonth) }).where('wasUnknown', '=', false);
}

const listPaid = async (scope: Scope, filters: MatchFilters) => readIds((await readPaid(scope))(filters));

const selectUnpaid = ({ db }: Scope) =>
  db.selectFrom('formerPayment').select('transactionId').where('wasPaid', '=', false);

/**
 * Keeps whether transactions were paid when the last month ended, since they are about to cease to count, or have just begun to. Once
 * they count as they did then, nothing has to be kept.
 */
const notePaid = async (scope: Scope, filters: MatchFilters, wasPaid: boolean) =>
  inBatches(await listPaid(scope, filters), async (batch) => {
    await scope.db
      .insertInto('formerPayment')
      .values(batch.map((transactionId) => ({ transactionId, wasPaid })))
      .onConflict((conflict) => conflict.doNothing())
      .execute();
    await scope.db
      .deleteFrom('formerPayment')
      .where(isAmong('transactionId', batch))
      .where('wasPaid', '=', !wasPaid)
      .execute();
  });

/** Names the source of a correction for payments that two accounts both have. They count once as long as one of the accounts is deleted. */
const asBoth = (...accountIds: string[]) => `both ${accountIds.sort().join(' ')}`;
const readBoth = (source: string) => source.split(' ').slice(1);

/** Keeps what past months have paid from an account that is about to be deleted. */
async function noteAccount(scope: Scope, accountId: string) {
  const { db } = scope;
  for (const [otherId, pairs] of await listDoubledTransactions(scope, accountId)) {
    const ids = await listPaid(scope, { ids: pairs.map(({ id }) => id) });
    const paid = db.selectFrom('transaction').where(isAmong('id', ids)).where('id', 'not in', selectUnpaid(scope));
    const source = asBoth(accountId, otherId);
    const twice = await sumByMonth(paid);
    await addFormerSpending(
      scope,
      twice.map((row) => ({ ...row, source, cents: -row.cents })),
    );
    // The same payment in the other account counts as paid, even if that account began to count just now.
    const paidIds = new Set(await readIds(paid));
    const successors = pairs.flatMap(({ id, doubleId }) => (paidIds.has(id) ? doubleId : []));
    await db
      .deleteFrom('formerPayment')
      .where(isAmong('transactionId', successors))
      .where('wasPaid', '=', false)
      .execute();
  }
  await notePaid(scope, { accounts: [accountId] }, true);
}

/** Keeps that past months haven't paid for transactions that count from now on. Payments that two accounts both have count twice again. */
async function noteReturned(scope: Scope, filters: MatchFilters) {
  await notePaid(scope, filters, false);
  const { excludeBusinessFromBudget } = await readPreferences(scope);
  const accounts = (await listAccounts(scope)).filter(
    ({ hideTransactionsFromReports, businessEntityId }) =>
      !hideTransactionsFromReports && !(excludeBusinessFromBudget && businessEntityId),
  );
  const counting = new Set(accounts.map(({ id }) => id));
  const noted = await scope.db
    .selectFrom('formerSpending')
    .select('source')
    .distinct()
    .where('source', '<>', '')
    .execute();
  const twice = noted.flatMap(({ source }) => (readBoth(source).every((id) => counting.has(id)) ? source : []));
  await scope.db.deleteFrom('formerSpending').where(isAmong('source', twice)).execute();
}

/** Keeps what past months paid for these transactions, by category, before they are deleted or get other categories. */
async function keepSums(scope: Scope, ids: string[]) {
  const selectPaid = await readPaid(scope);
  const addSums = async (some: string[]) => {
    const noted = selectNoted(scope).where(isAmong('id', some));
    const others = selectPaid({ ids: some })
      .where('id', 'not in', selectUnpaid(scope))
      .where('id', 'not in', noted.select('id'));
    const rows = [...(await sumByMonth(noted)), ...(await sumByMonth(others))];
    await addFormerSpending(
      scope,
      rows.map((row) => ({ ...row, source: '' })),
    );
  };
  await inBatches(ids, addSums, ROWS_PER_SUM);
}

/** Forgets past months whose transactions were all deleted, except for what they have carried on. */
export async function forgetPast(scope: Scope) {
  const { db } = scope;
  const open = addMonths(await readLastWritten(scope), 1);
  const firstDay = await readFirstDay(scope);
  const first = firstDay && firstDay < open ? startOfMonth(firstDay) : open;
  const last = addMonths(first, -1);
  const setup = await readSetup(scope);
  const { stepsOf } = await followMonths(scope, setup, { first, last: first });
  const rows = setup.categories.flatMap(({ id }) => {
    const [before, now] = [last, first].map((month) => stepsOf(id).find((step) => step.month === month));
    if (!now?.carriedCents) return [];
    const { goesOn = false, isBeside = false } = before ?? {};
    return { categoryId: id, month: last, plannedCents: 0, goesOn, isBeside, nextCents: now.carriedCents };
  });
  await db.deleteFrom('pastBudget').where('month', '<', first).execute();
  await db.deleteFrom('formerSpending').where('month', '<', first).execute();
  await inBatches(await readIds(db.selectFrom('transaction').where('date', '<', first)), (batch) =>
    db.deleteFrom('formerPayment').where(isAmong('transactionId', batch)).execute(),
  );
  await savePast(scope, rows);
}

/** How the budget follows what ceases to count, or begins to: what was paid when the last month ended stays paid. */
export const former: Partial<Feature> = {
  beforeAccountCleared: noteAccount,
  async onAccountUpdated(scope, accountId, _, before) {
    const account = await requireAccount(scope, accountId);
    const columns = ['hideTransactionsFromReports', 'businessEntityId'] as const;
    if (columns.some((name) => account[name] !== before[name])) await noteReturned(scope, { accounts: [accountId] });
  },
  onAccountRestored: (scope, accountId) => noteReturned(scope, { accounts: [accountId] }),

  async onPreferencesUpdated(scope, { excludeBusinessFromBudget: before }) {
    const { excludeBusinessFromBudget } = await readPreferences(scope);
    if (excludeBusinessFromBudget === before) return;
    if (excludeBusinessFromBudget) await notePaid(scope, { isBusiness: true }, true);
    else await noteReturned(scope, { isBusiness: true });
  },

  /** Only what is deleted as old history, or with its account, never comes back, so that its sums have to be kept. */
  async beforeTransactionsDeleted(scope, ids, cause) {
    if (cause !== 'historyDeletion' && cause !== 'accountDeletion') return;
    await keepSums(scope, ids);
  },

  async beforeMadeTransfers(scope, ids) {
    await keepSums(scope, ids);
    const { db } = scope;
    const lastDay = endOfMonth(await readLastWritten(scope));
    await inBatches(ids, async (batch) => {
      await db.deleteFrom('formerPayment').where(isAmong('transactionId', batch)).execute();
      // If somebody gives them another category later, no past month pays for them again.
      const paid = db.updateTable('transaction').set({ wasUnknown: true }).where(isAmong('id', batch));
      await paid.where('date', '<=', lastDay).execute();
    });
  },
};
