import { sumBy } from 'es-toolkit';
import type { Scope } from '../../frame/context.ts';

/** All that is listed: of a split its parts, and nothing of deleted accounts. */
export async function readBooks({ db }: Scope) {
  const accounts = (await db.selectFrom('account').selectAll().execute()).filter(({ deletedAt }) => !deletedAt);
  const accountOf = new Map(accounts.map((account) => [account.id, account]));
  const groups = new Map(
    (await db.selectFrom('categoryGroup').selectAll().execute()).map((group) => [group.id, group]),
  );
  const categories = await db.selectFrom('category').selectAll().execute();
  const typeOf = new Map(categories.map(({ id, groupId }) => [id, groups.get(groupId)?.type]));
  const rows = (await db.selectFrom('transaction').selectAll().execute()).filter((row) => accountOf.has(row.accountId));
  const listed = rows.flatMap((row) =>
    row.hasSplits
      ? []
      : {
          ...row,
          type: typeOf.get(row.categoryId),
          isHidden: Boolean(row.hideFromReports || accountOf.get(row.accountId)?.hideTransactionsFromReports),
        },
  );
  return {
    accounts,
    categories,
    /** As they came, before they were split. */
    booked: rows.filter(({ parentId }) => !parentId),
    listed,
    /** What reports, budgets and lists without a filter count. */
    counted: listed.filter(({ isHidden }) => !isHidden),
  };
}

export type Books = Awaited<ReturnType<typeof readBooks>>;
export type Entry = Books['listed'][number];

export const sumOf = (entries: { cents: number }[]) => sumBy(entries, ({ cents }) => cents);

/** In cents, so that sums of dollars compare. */
export const toCents = (dollars: number | null | undefined) => Math.round((dollars ?? 0) * 100);

/** Sums by a key, without those that are zero. */
export function sumsBy<Item>(items: Item[], keyOf: (item: Item) => string, centsOf: (item: Item) => number) {
  const sums: Record<string, number> = {};
  for (const item of items) sums[keyOf(item)] = (sums[keyOf(item)] ?? 0) + centsOf(item);
  return Object.fromEntries(Object.entries(sums).filter(([, cents]) => cents !== 0));
}
