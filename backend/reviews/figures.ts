import { sum } from 'es-toolkit';
import { roundToCents } from '../../common/rules/money.ts';
import { readAggregateSnapshots, readSnapshotsByType } from '../accounts/netWorth.ts';
import { listCategories, listCategoryGroups, type Category } from '../categories/categories.ts';
import { findAwaited, readAccountSums } from '../coverage/accountSums.ts';
import { readKnownPart } from '../coverage/coverage.ts';
import { describeUnknown } from '../coverage/describeUnknown.ts';
import { findUnknown, isBeforeRecords } from '../coverage/rule.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import type { ReportsGroupByEntity, ReportsGroupByTimeframe } from '../generated/resolvers.ts';
import { readReport } from '../reports/reports.ts';
import { readFirstDay } from '../transactions/records.ts';
import type { Period, ReviewedPeriod } from './period.ts';

/** The bars of the net worth, the reviewed month's included. A year shows its own twelve. */
const MONTHS_OF_NET_WORTH = 6;

const toFilters = ({ startDate, endDate }: Period) => ({ startDate, endDate });

const report = (
  scope: Scope,
  period: Period,
  groupBy: ReportsGroupByEntity[] = [],
  groupByTimeframe?: ReportsGroupByTimeframe,
) => readReport(scope, { filters: toFilters(period), groupBy, groupByTimeframe });

export type Totals = Awaited<ReturnType<typeof readTotals>>;

export async function readTotals(scope: Scope, period: Period) {
  const [total] = await report(scope, period);
  const { count = 0, sumIncome = 0, sumExpense = 0, savings = 0, savingsRate = 0 } = total?.summary ?? {};
  return { count, income: sumIncome, spending: 0 - sumExpense, savings, savingsRate };
}

/** The totals of an earlier period to compare with, unless too much of either is unknown. */
export async function readTotalsBefore(scope: Scope, period: Period, before: Period) {
  const firstDay = await readFirstDay(scope);
  if (!firstDay || isBeforeRecords(before, firstDay)) return undefined;
  const spending = [period, before].map((each) => ({ ...toFilters(each), categoryType: 'expense' as const }));
  const sums = await Promise.all(spending.map((filters) => readAccountSums(scope, filters)));
  const isKnown = findUnknown(sums.flat(), [period, before]).length === 0;
  const totals = isKnown ? await readTotals(scope, before) : undefined;
  return totals?.count ? totals : undefined;
}

/** What is known of a period, and which accounts are awaited that should have told of it. */
async function readKnown(scope: Scope, { startDate, endDate }: Period) {
  const known = await readKnownPart(scope, { startDate, endDate });
  if (!known) return undefined;
  const time = { startDate, endDate: known.until < endDate ? known.until : endDate };
  return { ...known, gap: describeUnknown(await findAwaited(scope, time), time) };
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
  const known = await readKnown(scope, period);
  return {
    categories,
    known,
    totals: await readTotals(scope, period),
    // Of an account that told nothing of either period, the totals don't show that it is awaited.
    before: known?.gap ? undefined : await readTotalsBefore(scope, period, period.before),
    spending: await readSpending(scope, period, byId),
    merchants: await readMerchants(scope, period),
    netWorth: await readNetWorth(scope, period),
    monthly: period.unit === 'year' ? await readMonthlySpending(scope, period) : [],
  };
}

export type Figures = Awaited<ReturnType<typeof readFigures>>;
