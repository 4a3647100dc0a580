import { sql, type SelectQueryBuilder, type SqlBool } from 'kysely';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { selectMatching, type MatchFilters } from '../transactions/filters.ts';

interface Span {
  startDate: string;
  endDate: string;
  /** Absent for all. */
  categories?: string[];
}

const MONTH = sql<string>`substr(date, 1, 7) || '-01'`;

export const sumByMonth = (transactions: SelectQueryBuilder<Tables, 'transaction', unknown>) =>
  transactions
    .select(({ fn }) => ['categoryId', MONTH.as('month'), fn.sum<number>('cents').as('cents')])
    .groupBy(['categoryId', 'month'])
    .execute();

/** Whether a transaction is noted as paid, itself or as part of a split. */
function isNotedAsPaid({ db }: Scope) {
  const noted = db.selectFrom('formerPayment').select('transactionId').where('wasPaid', '=', true);
  return sql<SqlBool>`(id in ${noted} or parentId in ${noted})`;
}

/** What is noted as paid, whether it counts now or not. What somebody has hidden since was never spent. */
export const selectNoted = (scope: Scope) =>
  scope.db
    .selectFrom('transaction')
    .where(isNotedAsPaid(scope))
    .where('hasSplits', '=', false)
    .where('hideFromReports', '=', false);

/** Keeps a query to the transactions that count in the budget. */
export const readBudgetFilter = async (scope: Scope): Promise<MatchFilters> =>
  (await readPreferences(scope)).excludeBusinessFromBudget ? { isBusiness: false } : {};

/** What some categories spent or earned in a month. Both count upwards. */
export type Amount = (categories: Category[], month: string) => number;

/**
 * What was spent or earned in the months of these spans, as it is listed, and what the budgets have paid or got. That also counts
 * what was cleared away since, but not what came with a history of which nobody knew then.
 */
export async function readSpending(scope: Scope, spans: Span[]) {
  const filter = await readBudgetFilter(scope);
  const [listed, others] = [new Map<string, number>(), new Map<string, number>()];
  const add = (sums: Map<string, number>, categoryId: string, month: string, cents: number) =>
    sums.set(`${categoryId} ${month}`, (sums.get(`${categoryId} ${month}`) ?? 0) + cents);
  const { db } = scope;
  for (const span of spans) {
    const { startDate, endDate, categories } = span;
    const former = selectNoted(scope)
      .where('date', '>=', startDate)
      .where('date', '<=', endDate)
      .$if(!!categories, (query) => query.where(isAmong('categoryId', categories ?? [])));
    for (const { categoryId, month, cents } of await sumByMonth(former)) add(others, categoryId, month, cents);
    const rows = await selectMatching(scope, { ...span, ...filter })
      .select(({ fn }) => [
        'categoryId',
        MONTH.as('month'),
        fn.sum<number>('cents').as('cents'),
        sql<number>`sum(iif(wasUnknown or ${isNotedAsPaid(scope)}, cents, 0))`.as('otherCents'),
      ])
      .groupBy(['categoryId', 'month'])
      .execute();
    for (const { categoryId, month, cents, otherCents } of rows) {
      add(listed, categoryId, month, cents);
      add(others, categoryId, month, -otherCents);
    }
  }
  for (const { categoryId, month, cents } of await db.selectFrom('formerSpending').selectAll().execute()) {
    add(others, categoryId, month, cents);
  }
  const toAmount =
    (...maps: ReadonlyMap<string, number>[]): Amount =>
    (categories, month) => {
      let total = 0;
      for (const { id, type } of categories) {
        for (const sums of maps) total += (type === 'expense' ? -1 : 1) * (sums.get(`${id} ${month}`) ?? 0);
      }
      return total;
    };
  return { actualIn: toAmount(listed), paidIn: toAmount(listed, others) };
}

export type Spending = Awaited<ReturnType<typeof readSpending>>;
