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

const NOTHING = { count: 0, sum: 0, avg: 0, min: 0, max: 0 };

/**
 * Adds up tallies, or only those of one type. A report can have ten thousand groups, so nothing is copied on the way.
 */
function combine(tallies: Tally[], type?: CategoryGroupType) {
  const all = { count: 0, sum: 0, avg: 0, min: Infinity, max: -Infinity };
  for (const tally of tallies) {
    if (type && tally.type !== type) continue;
    all.count += tally.count;
    all.sum += tally.sum;
    all.min = Math.min(all.min, tally.min);
    all.max = Math.max(all.max, tally.max);
  }
  if (all.count === 0) return NOTHING;
  all.avg = Math.round(all.sum / all.count);
  return all;
}

/** The schema's `TransactionsSummary`. Income and expense go by category, not by sign: a refund lowers the expense. */
export function summarize(tallies: Tally[]) {
  const all = combine(tallies);
  // Mostly they are all of one type, whose figures are known then.
  const isMixed = tallies.some(({ type }) => type !== tallies[0]?.type);
  const combineType = (type: CategoryGroupType) => {
    if (isMixed) return combine(tallies, type);
    return tallies[0]?.type === type ? all : NOTHING;
  };
  const [income, expense, transfer] = [combineType('income'), combineType('expense'), combineType('transfer')];
  // However large a refund is, it is no payment.
  const [maxIncome, maxExpense] = [Math.max(0, income.max), Math.min(0, expense.min)];
  const [lowest, highest] = [Math.min(maxExpense, transfer.min), Math.max(maxIncome, transfer.max)];
  let [first, last] = [tallies[0]?.first ?? null, tallies[0]?.last ?? null];
  for (const tally of tallies) {
    if (first === null || tally.first < first) first = tally.first;
    if (last === null || tally.last > last) last = tally.last;
  }
  const savings = income.sum + expense.sum;
  return {
    count: all.count,
    first,
    last,
    sum: fromCents(all.sum),
    avg: fromCents(all.avg),
    max: fromCents(all.max),
    largest: fromCents(-lowest > highest ? lowest : highest),
    sumIncome: fromCents(income.sum),
    avgIncome: fromCents(income.avg),
    maxIncome: fromCents(maxIncome),
    sumExpense: fromCents(expense.sum),
    avgExpense: fromCents(expense.avg),
    maxExpense: fromCents(maxExpense),
    sumTransfer: fromCents(transfer.sum),
    savings: fromCents(savings),
    savingsRate: income.sum > 0 ? savings / income.sum : 0,
  };
}
