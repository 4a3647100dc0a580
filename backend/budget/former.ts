import type { Insertable } from 'kysely';
import { listAccounts, requireAccount, type Account } from '../accounts/accounts.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { listTwice } from '../transactions/doubles.ts';
import { selectMatching, type MatchFilters } from '../transactions/filters.ts';
import { readFirstDay } from '../transactions/records.ts';
import { savePast } from './correcting.ts';
import { followMonths, readLastWritten } from './past.ts';
import { readSetup } from './setup.ts';
import { MONTH, readBudgetFilter } from './spending.ts';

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

/** What budgets have paid of some transactions in months that are over, by the account that may bring them back. */
async function sumPaid(scope: Scope, filters: MatchFilters): Promise<FormerSpending[]> {
  const rows = await selectMatching(scope, { ...filters, endDate: endOfMonth(await readLastWritten(scope)) })
    .select(({ fn }) => ['accountId as source', 'categoryId', MONTH.as('month'), fn.sum<number>('cents').as('cents')])
    .where('wasUnknown', '=', false)
    .groupBy(['accountId', 'categoryId', 'month'])
    .execute();
  return rows;
}

const negate = (rows: FormerSpending[]) => rows.map((row) => ({ ...row, cents: -row.cents }));

/** What two accounts have both paid was paid once, as long as one of them is cleared away. */
const asBoth = (...accountIds: string[]) => `both ${accountIds.sort().join(' ')}`;

/** Notes what an account has paid, since it is to be cleared away. */
export async function keepPaidBy(scope: Scope, accountId: string) {
  const filter = await readBudgetFilter(scope);
  await addFormerSpending(scope, await sumPaid(scope, { ...filter, accounts: [accountId] }));
  for (const [otherId, ids] of await listTwice(scope, accountId)) {
    const source = asBoth(accountId, otherId);
    const twice = await sumPaid(scope, { ...filter, ids });
    await addFormerSpending(
      scope,
      negate(twice).map((row) => ({ ...row, source })),
    );
  }
}

/** Of what the budget leaves out as a business's, an account may have only a part. */
const asBusiness = (accountId: string) => `business ${accountId}`;

/** Forgets what accounts had paid, now that their purchases count again. A business may be about to end. */
async function forgetReturned(scope: Scope, isAffected: (account: Account) => boolean, endingBusinessId?: string) {
  const { excludeBusinessFromBudget } = await readPreferences(scope);
  const isLeftOut = ({ hideTransactionsFromReports, businessEntityId }: Account) =>
    hideTransactionsFromReports ||
    (excludeBusinessFromBudget && businessEntityId !== null && businessEntityId !== endingBusinessId);
  const counting = (await listAccounts(scope)).filter((account) => !isLeftOut(account));
  const sources = counting
    .filter(isAffected)
    .flatMap(({ id }) => [id, asBusiness(id), ...counting.map((other) => asBoth(id, other.id))]);
  await scope.db.deleteFrom('formerSpending').where(isAmong('source', sources)).execute();
}

/** Of months of which a deleted history leaves nothing, only what they have carried on stays. */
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
    return { categoryId: id, month: last, plannedCents: 0, rest: before?.rest ?? 'ends', nextCents: now.carriedCents };
  });
  await db.deleteFrom('pastBudget').where('month', '<', first).execute();
  await db.deleteFrom('formerSpending').where('month', '<', first).execute();
  await savePast(scope, rows);
}

/** How the budget follows what is cleared away: it stays paid in the months that are over, until it comes back. */
export const former: Partial<Feature> = {
  beforeAccountCleared: keepPaidBy,

  async onAccountUpdated(scope, accountId, _, before) {
    const account = await requireAccount(scope, accountId);
    const isSame = (['hideTransactionsFromReports', 'businessEntityId'] as const).every(
      (name) => account[name] === before[name],
    );
    if (isSame) return;
    // Some of it may be the household's all the same.
    const filter = await readBudgetFilter(scope);
    await addFormerSpending(scope, negate(await sumPaid(scope, { ...filter, accounts: [accountId] })));
    await forgetReturned(scope, ({ id }) => id === accountId);
  },

  onAccountRestored: (scope, accountId) => forgetReturned(scope, ({ id }) => id === accountId),

  references: {
    businessEntity: {
      count: () => Promise.resolve(0),
      move: (scope, id) => forgetReturned(scope, ({ businessEntityId }) => businessEntityId === id, id),
    },
  },

  async onPreferencesUpdated(scope, { excludeBusinessFromBudget: before }) {
    const { excludeBusinessFromBudget } = await readPreferences(scope);
    if (excludeBusinessFromBudget === before) return;
    if (!excludeBusinessFromBudget) {
      await scope.db.deleteFrom('formerSpending').where('source', 'like', asBusiness('%')).execute();
      return forgetReturned(scope, () => true);
    }
    const paid = await sumPaid(scope, { isBusiness: true });
    await addFormerSpending(
      scope,
      paid.map((row) => ({ ...row, source: asBusiness(row.source) })),
    );
  },

  async beforeTransactionsDeleted(scope, ids, cause) {
    if (cause !== 'historyDeletion' && cause !== 'accountDeletion') return;
    const filter = await readBudgetFilter(scope);
    await inBatches(ids, async (batch) => {
      const rows = await sumPaid(scope, { ...filter, ids: batch });
      // They never come back.
      await addFormerSpending(
        scope,
        rows.map((row) => ({ ...row, source: '' })),
      );
    });
  },
};
