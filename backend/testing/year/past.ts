import { sumBy } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import { endOfMonth, startOfMonth } from '../../frame/months.ts';
import { toCents } from './books.ts';
import type { BudgetAnswer } from './comparisons.ts';
import type { Life } from './life.ts';

interface Row {
  groupBy: { date: string; category: { id: string } };
  summary: { sum: number };
}

interface Bill {
  date: string;
  amount: number | null;
  isCompleted: boolean;
  stream: { id: string };
}

interface Plans extends BudgetAnswer {
  debtPaydownMonthlyBudgetAmounts: { monthlyAmounts: { month: string; plannedAmount: number }[] }[];
  savingsGoalMonthlyBudgetAmounts: {
    savingsGoal: { archivedAt: string | null };
    monthlyAmounts: { month: string; totalPlannedAmount: number }[];
  }[];
}

const PLANNING = 'Common_GetJointPlanningData';

async function readTotals({ ask }: Life, firstDay: string, today: string) {
  const span = { startDate: startOfMonth(firstDay), endDate: endOfMonth(today) };
  return (await ask<BudgetAnswer>(PLANNING, span)).budgetData.totalsByMonth;
}

/**
 * What the app says of the days and months that are over, a line for each figure. None may change from one day to the next,
 * unless somebody changed the past.
 */
const PAST = {
  async balances({ ask }: Life, _: string, today: string) {
    const filters = { endDate: shiftDay(today, { days: -1 }) };
    const { aggregateSnapshots } = await ask<{
      aggregateSnapshots: { date: string; assetsBalance: number; liabilitiesBalance: number }[];
    }>('Common_GetAggregateSnapshots', { filters });
    return aggregateSnapshots.map(({ date, assetsBalance, liabilitiesBalance }) => [
      date,
      `${assetsBalance} ${liabilitiesBalance}`,
    ]);
  },
  async spending({ ask }: Life, firstDay: string, today: string) {
    const filters = { startDate: firstDay, endDate: shiftDay(startOfMonth(today), { days: -1 }) };
    const { reports } = await ask<{ reports: Row[] }>('Mobile_GetReports', {
      filters,
      groupBy: ['category'],
      groupByTimeframe: 'month',
      includeCategory: true,
    });
    return reports.map(({ groupBy, summary }) => [`${groupBy.date} ${groupBy.category.id}`, String(summary.sum)]);
  },
  /** What each month had, and what was left of it. */
  async budget(life: Life, firstDay: string, today: string) {
    const totals = (await readTotals(life, firstDay, today)).slice(0, -1);
    return totals.map(({ month, totalExpenses: { plannedAmount, previousMonthRolloverAmount, remainingAmount } }) => [
      month,
      `${toCents(plannedAmount) + toCents(previousMonthRolloverAmount)} ${toCents(remainingAmount)}`,
    ]);
  },
  /** What each month began with, this one too. */
  async carried(life: Life, firstDay: string, today: string) {
    const totals = await readTotals(life, firstDay, today);
    return totals.map(({ month, totalExpenses }) => [month, String(totalExpenses.previousMonthRolloverAmount)]);
  },
  /** What each month was to put into debts and goals. */
  async plans({ ask }: Life, firstDay: string, today: string) {
    const span = { startDate: startOfMonth(firstDay), endDate: endOfMonth(today) };
    const { budgetData, debtPaydownMonthlyBudgetAmounts: debts, ...rest } = await ask<Plans>(PLANNING, span);
    const goals = rest.savingsGoalMonthlyBudgetAmounts;
    return budgetData.totalsByMonth.slice(0, -1).map(({ month }) => {
      const isActive = ({ savingsGoal: { archivedAt } }: Plans['savingsGoalMonthlyBudgetAmounts'][number]) =>
        !archivedAt || archivedAt >= month;
      const ofMonth = <Row extends { month: string }>(rows: { monthlyAmounts: Row[] }[]) =>
        rows.flatMap(({ monthlyAmounts }) => monthlyAmounts.filter((row) => row.month === month));
      const forDebts = sumBy(ofMonth(debts), ({ plannedAmount }) => toCents(plannedAmount));
      const forGoals = sumBy(ofMonth(goals.filter(isActive)), ({ totalPlannedAmount }) => toCents(totalPlannedAmount));
      return [month, `${forDebts} ${forGoals}`];
    });
  },
  async bills({ ask }: Life, firstDay: string, today: string) {
    const { aggregatedRecurringItems: bills } = await ask<{
      aggregatedRecurringItems: { groups: { results: Bill[] }[] };
    }>('Common_GetAggregatedRecurringItems', {
      startDate: firstDay,
      endDate: shiftDay(startOfMonth(today), { days: -1 }),
      groupBy: 'status',
    });
    return bills.groups.flatMap(({ results }) =>
      // Of what hasn't come, nobody knows for some days whether it will.
      results.flatMap(({ date, stream, amount, isCompleted }) =>
        isCompleted ? [[`${stream.id} ${date}`, String(amount)]] : [],
      ),
    );
  },
} satisfies Record<string, (life: Life, firstDay: string, today: string) => Promise<string[][]>>;

export type Part = keyof typeof PAST;
export const PARTS = Object.keys(PAST) as Part[];

export type Past = Map<Part, Map<string, string>>;

export async function readPast(life: Life, firstDay: string): Promise<Past> {
  const parts = await Promise.all(
    PARTS.map(async (part) => {
      const lines = await PAST[part](life, firstDay, life.today());
      return [part, new Map(lines.map(([name = '', value = '']) => [name, value]))] as const;
    }),
  );
  return new Map(parts);
}

/** What was known before and is another now, but for what was allowed to change. */
export function findRewritten(before: Past, after: Past, allowed: readonly Part[]) {
  return PARTS.filter((part) => !allowed.includes(part)).flatMap((part) =>
    [...(before.get(part) ?? [])].flatMap(([name, value]) => {
      const now = after.get(part)?.get(name);
      return now === value ? [] : `${part} ${name}: ${value} became ${now}`;
    }),
  );
}
