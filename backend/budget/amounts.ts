import { plannedIn, type PlannedAmount } from './plans.ts';
import type { Rollover } from './rollovers.ts';

/** A month's figures in cents. Spending and income both count upwards. */
export interface Amounts {
  month: string;
  actual: number;
  /** Null, like the next two, for what has no budget of its own. */
  planned: number | null;
  rollover: number | null;
  remaining: number | null;
  /** Null exactly outside a rollover period. */
  rolloverType: string | null;
  rolloverTarget: number | null;
}

export const withoutPlan = (month: string, actual: number): Amounts => ({
  month,
  actual,
  planned: null,
  rollover: null,
  remaining: null,
  rolloverType: null,
  rolloverTarget: null,
});

/** The sum of several budgets, month by month. */
export function addUp(months: string[], budgets: Amounts[][]) {
  const sumOf = (index: number, name: 'actual' | 'planned' | 'rollover' | 'remaining') =>
    budgets.reduce((sum, amounts) => sum + (amounts[index]?.[name] ?? 0), 0);
  return months.map((month, index): Amounts => ({
    month,
    actual: sumOf(index, 'actual'),
    planned: sumOf(index, 'planned'),
    rollover: sumOf(index, 'rollover'),
    remaining: sumOf(index, 'remaining'),
    rolloverType: null,
    rolloverTarget: null,
  }));
}

/** Steps through the months of one budget. In a rollover period each takes over what the one before has left. */
export function follow(
  months: string[],
  plans: PlannedAmount[] = [],
  periods: Rollover[] = [],
  actualIn: (month: string) => number,
) {
  let left = 0;
  return months.map((month): Amounts => {
    const period = periods.find(({ startMonth, endMonth }) => startMonth <= month && (!endMonth || month < endMonth));
    const carried = period?.startMonth === month ? period.startingCents : left;
    const rollover = period ? carried : 0;
    const planned = plannedIn(plans, month);
    const actual = actualIn(month);
    left = planned + rollover - actual;
    return {
      month,
      actual,
      planned,
      rollover,
      remaining: left,
      rolloverType: period?.type ?? null,
      rolloverTarget: period?.targetCents ?? null,
    };
  });
}
