import { sumBy, uniqBy } from 'es-toolkit';
import { parseISODate, toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { projectGoal, type ProjectedBucket } from '@common/rules/goalProjection';
import { roundToCents } from '@common/rules/money';

export interface BudgetMonth {
  /** Its first day. */
  month?: Maybe<string>;
  /** Planned for the goal itself, without an account, and not yet contributed. */
  remainingAmount?: Maybe<number>;
  accountBreakdown?: Maybe<
    readonly { account?: Maybe<{ id: string; growthRate?: Maybe<number> }>; remainingAmount?: Maybe<number> }[]
  >;
}

export interface GoalAllocation {
  goalId?: Maybe<string>;
  totalAmount?: Maybe<number>;
  /** Its linked goal has all of it, and gets what it earns. */
  account?: Maybe<{ id: string; linkedGoal?: Maybe<{ id: string }> }>;
}

interface ProjectionInput {
  budgetMonths: readonly BudgetMonth[];
  allocations: readonly GoalAllocation[];
  /** What the goal has saved by today. */
  startingBalance: number;
  completionDate: Maybe<string>;
  isGrowthRatesEnabled: boolean;
  today: string;
}

/** One for each planned account, and one for the rest of the goal's money. */
function getBuckets({ budgetMonths, allocations, startingBalance, isGrowthRatesEnabled, today }: ProjectionInput) {
  const currentMonth = today.slice(0, 'yyyy-MM'.length);
  const months = budgetMonths.filter(({ month }) => month && month >= currentMonth);
  const planned = months.flatMap(
    ({ accountBreakdown }) => accountBreakdown?.flatMap(({ account }) => account ?? []) ?? [],
  );

  const ofAccounts = uniqBy(planned, ({ id }) => id).map(({ id, growthRate }): ProjectedBucket => {
    const held = allocations.find(({ account }) => account?.id === id);
    const isGrowing = isGrowthRatesEnabled && !!held?.goalId && held.account?.linkedGoal?.id === held.goalId;
    return {
      cents: roundToCents(Math.max(0, held?.totalAmount ?? 0)),
      growthRate: (isGrowing && growthRate) || 0,
      remaining: months.map(({ accountBreakdown }) =>
        roundToCents(accountBreakdown?.find(({ account }) => account?.id === id)?.remainingAmount ?? 0),
      ),
    };
  });
  const general: ProjectedBucket = {
    cents: roundToCents(startingBalance) - sumBy(ofAccounts, ({ cents }) => cents),
    growthRate: 0,
    remaining: months.map(({ remainingAmount }) => roundToCents(remainingAmount ?? 0)),
  };
  return [general, ...ofAccounts];
}

const isMoving = ({ cents, growthRate, remaining }: ProjectedBucket) =>
  (growthRate > 0 && cents > 0) || remaining.some((amount) => amount > 0);

/** The goal's money at the end of each month, from the one of tomorrow up to its forecast completion. */
export function getProjection(input: ProjectionInput): { date: string; balance: number }[] {
  const { completionDate, today } = input;
  const buckets = getBuckets(input);
  if (!completionDate || !buckets.some(isMoving)) return [];

  const points: { date: string; balance: number }[] = [];
  for (const [months, cents] of projectGoal(buckets, today)) {
    const date = toISODate(parseISODate(today).startOf('month').plus({ months }).endOf('month'));
    if (date > completionDate) break;
    points.push({ date, balance: cents / 100 });
  }
  // A goal that is reached by the end of this month has no way to draw.
  return points.length > 1 ? points : [];
}
