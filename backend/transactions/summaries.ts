import { sumBy } from 'es-toolkit';
import { fromCents } from '../frame/money.ts';
import type { CategoryGroupType } from '../generated/resolvers.ts';

/** The figures of some transactions of one category, in cents. */
export interface Tally {
  type: CategoryGroupType;
  count: number;
  sum: number;
  min: number;
  max: number;
  first: string;
  last: string;
}

function combine(tallies: Tally[]) {
  if (tallies.length === 0) return { count: 0, sum: 0, avg: 0, min: 0, max: 0 };
  const count = sumBy(tallies, (tally) => tally.count);
  const sum = sumBy(tallies, (tally) => tally.sum);
  return {
    count,
    sum,
    avg: Math.round(sum / count),
    min: Math.min(...tallies.map(({ min }) => min)),
    max: Math.max(...tallies.map(({ max }) => max)),
  };
}

/** The schema's `TransactionsSummary`. Income and expense go by category, not by sign: a refund lowers the expense. */
export function summarize(tallies: Tally[]) {
  const ofType = (type: CategoryGroupType) => combine(tallies.filter((tally) => tally.type === type));
  const [all, income, expense] = [combine(tallies), ofType('income'), ofType('expense')];
  const days = tallies.flatMap(({ first, last }) => [first, last]).sort();
  const savings = income.sum + expense.sum;
  return {
    count: all.count,
    first: days[0] ?? null,
    last: days.at(-1) ?? null,
    sum: fromCents(all.sum),
    avg: fromCents(all.avg),
    max: fromCents(all.max),
    largest: fromCents(-all.min > all.max ? all.min : all.max),
    sumIncome: fromCents(income.sum),
    avgIncome: fromCents(income.avg),
    maxIncome: fromCents(income.max),
    sumExpense: fromCents(expense.sum),
    avgExpense: fromCents(expense.avg),
    maxExpense: fromCents(expense.min),
    sumTransfer: fromCents(ofType('transfer').sum),
    savings: fromCents(savings),
    savingsRate: income.sum > 0 ? savings / income.sum : 0,
  };
}
