import { sum } from 'es-toolkit';
import { roundToCents } from '../../common/rules/money.ts';
import { readAggregateSnapshots, readSnapshotsByType } from '../accounts/netWorth.ts';
import { listCategories, listCategoryGroups, type Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import type { ReportsGroupByEntity, ReportsGroupByTimeframe } from '../generated/resolvers.ts';
import { readReport } from '../reports/reports.ts';
import { selectMatching } from '../transactions/filters.ts';
import type { Period, ReviewedPeriod } from './period.ts';

/** The bars of the net worth, the reviewed month's included. A year shows its own twelve. */
const MONTHS_OF_NET_WORTH = 6;

const report = (
  scope: Scope,
  { startDate, endDate }: Period,
  groupBy: ReportsGroupByEntity[] = [],
  groupByTimeframe?: ReportsGroupByTimeframe,
) => readReport(scope, { filters: { startDate, endDate }, groupBy, groupByTimeframe });

export type Totals = Awaited<ReturnType<typeof readTotals>>;

export async function readTotals(scope: Scope, period: Period) {
  const [total] = await report(scope, period);
  const { count = 0, sumIncome = 0, sumExpense = 0, savings = 0, savingsRate = 0 } = total?.summary ?? {};
  return { count, income: sumIncome, spending: 0 - sumExpense, savings, savingsRate };
}

/**
 * The totals of an earlier period to compare with. There are none where the household's first transaction came more than
 * `latestStartDays` into it: such a period is known only in part.
 */
export async function readTotalsBefore(scope: Scope, before: Period, latestStartDays: number) {
  const endDate = shiftDay(before.startDate, { days: latestStartDays });
  const early = selectMatching(scope, { endDate, excludeTransfers: true }).select('id').limit(1);
  const totals = (await early.executeTakeFirst()) && (await readTotals(scope, before));
  return totals?.count ? totals : undefined;
}

async function readNetWorth(scope: Scope, { startDate, endDate, unit }: ReviewedPeriod) {
  // The change of a period is counted from the evening before it.
  const filters = { startDate: shiftDay(startDate, { days: -1 }), endDate, useAdaptiveGranularity: true };
  const days = await readAggregateSnapshots(scope, filters);
  const lastMonth = startOfMonth(endDate);
  const firstMonth = unit === 'year' ? startOfMonth(startDate) : addMonths(lastMonth, 1 - MONTHS_OF_NET_WORTH);
  const snapshots = await readSnapshotsByType(scope, { startDate: firstMonth, timeframe: 'month' });
  return { days, snapshots: snapshots.filter(({ month }) => month <= lastMonth.slice(0, 7)) };
}

export interface CategorySpending {
  category: Category;
  amount: number;
}

export async function readSpending(scope: Scope, period: Period, categories: Map<string, Category>) {
  const rows = await report(scope, period, ['category']);
  return rows
    .flatMap(({ groupBy, summary }): CategorySpending[] => {
      const category = categories.get(groupBy.category ?? '');
      return category?.type === 'expense' ? [{ category, amount: 0 - summary.sumExpense }] : [];
    })
    .sort((a, b) => b.amount - a.amount);
}

/** Where members paid, most often first; of two with as many payments, the dearer one. */
async function readMerchants(scope: Scope, period: Period) {
  const rows = await report(scope, period, ['merchant']);
  return rows
    .flatMap(({ groupBy: { merchant }, summary: { count, sumExpense } }) =>
      merchant && sumExpense < 0 ? [{ id: merchant, count, sumExpense }] : [],
    )
    .sort((a, b) => b.count - a.count || a.sumExpense - b.sumExpense);
}

/** Each group's spending by month, the largest group first. A month without any is absent. */
async function readMonthlySpending(scope: Scope, period: Period) {
  const rows = await report(scope, period, ['category_group'], 'month');
  const groups = (await listCategoryGroups(scope)).filter(({ type }) => type === 'expense');
  return groups
    .map(({ id, name }) => {
      const ofGroup = rows.filter(({ groupBy }) => groupBy.categoryGroup === id);
      const cents = new Map(ofGroup.map(({ groupBy, summary }) => [groupBy.date, -roundToCents(summary.sumExpense)]));
      return { id, name, cents, totalCents: sum([...cents.values()]) };
    })
    .filter(({ cents }) => cents.size > 0)
    .sort((a, b) => b.totalCents - a.totalCents);
}

/** All that the pages tell, from the functions that answer the reports and the accounts. */
export async function readFigures(scope: Scope, period: ReviewedPeriod) {
  const categories = await listCategories(scope);
  const byId = new Map(categories.map((category) => [category.id, category]));
  return {
    categories,
    totals: await readTotals(scope, period),
    before: await readTotalsBefore(scope, period.before, 7),
    spending: await readSpending(scope, period, byId),
    merchants: await readMerchants(scope, period),
    netWorth: await readNetWorth(scope, period),
    monthly: period.unit === 'year' ? await readMonthlySpending(scope, period) : [],
  };
}

export type Figures = Awaited<ReturnType<typeof readFigures>>;
