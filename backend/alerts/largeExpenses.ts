import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { isAmong } from '../frame/search.ts';
import { listMembers } from '../household/members.ts';
import { readSettings } from '../notifications/preferences.ts';
import { notifyOfTransactions } from '../transactions/news.ts';

export const LARGE_EXPENSE = { type: 'LargeTransactions', title: 'Large expense' } as const;

/** Money that leaves the household. Transfers only move it. */
export const selectExpenses = ({ db }: Scope) =>
  db
    .selectFrom('transaction')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select(['transaction.id', 'cents'])
    .where('categoryGroup.type', '!=', 'transfer')
    .where('parentId', 'is', null)
    .where('cents', '<', 0);

/** Tells each member of the expenses that a refresh brought and that are large to them. */
export async function tellOfLargeExpenses(scope: Scope, ids: string[]) {
  const expenses = await selectExpenses(scope).where(isAmong('transaction.id', ids)).execute();
  if (expenses.length === 0) return;
  const settingsOf = await readSettings(scope, LARGE_EXPENSE.type);
  const minimumOf = (userId: string) => toCents(settingsOf(userId).amounts.minimumAmount ?? 0);
  const byMinimum = Map.groupBy(await listMembers(scope), ({ id }) => minimumOf(id));
  for (const [minimum, members] of byMinimum) {
    const large = expenses.filter(({ cents }) => -cents >= minimum).map(({ id }) => id);
    await notifyOfTransactions(scope, large, { ...LARGE_EXPENSE, userIds: members.map(({ id }) => id) });
  }
}
