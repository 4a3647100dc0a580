import type { Maybe } from '@common/lib/guards';
import { parseISODate, toISODate } from '@common/lib/dates';
import { sumCurrencyAmounts } from '@common/lib/money';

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
  account?: Maybe<{ id: string; displayBalance?: Maybe<number> }>;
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

interface Bucket {
  balance: number;
  /** In percent a year. */
  growthRate: number;
  /** What is still to come, by the last day of its month. */
  plans: Map<string, number>;
}

const getMonthEnd = (isoDate: string) => toISODate(parseISODate(isoDate).endOf('month'));

const addPlan = ({ plans }: Bucket, monthEnd: string, amount: Maybe<number>) =>
  plans.set(monthEnd, sumCurrencyAmounts([plans.get(monthEnd), amount]));

/** One for each planned account, which grows with its whole balance, and one for the rest of the goal's money. */
function getBuckets({ budgetMonths, allocations, startingBalance, isGrowthRatesEnabled }: ProjectionInput) {
  const accounts = new Map<string, Bucket>();
  const general: Bucket = { balance: 0, growthRate: 0, plans: new Map() };

  for (const { month, remainingAmount, accountBreakdown } of budgetMonths) {
    if (!month) continue;
    const monthEnd = getMonthEnd(month);
    addPlan(general, monthEnd, remainingAmount);
    for (const { account, remainingAmount: accountAmount } of accountBreakdown ?? []) {
      if (!account) continue;
      const held = allocations.findLast((allocation) => allocation.account?.id === account.id)?.account;
      const bucket: Bucket = accounts.get(account.id) ?? {
        balance: Math.max(0, held?.displayBalance ?? 0),
        growthRate: 0,
        plans: new Map(),
      };
      if (isGrowthRatesEnabled) bucket.growthRate = account.growthRate ?? bucket.growthRate;
      addPlan(bucket, monthEnd, accountAmount);
      accounts.set(account.id, bucket);
    }
  }

  const buckets = Array.from(accounts.values());
  general.balance = sumCurrencyAmounts([startingBalance, ...buckets.map(({ balance }) => -balance)]);
  return [general, ...buckets];
}

const isMoving = ({ balance, growthRate, plans }: Bucket) =>
  (growthRate > 0 && balance > 0) || Array.from(plans.values()).some((amount) => amount > 0);

/** The goal's money at the end of each month, from the one of tomorrow up to its forecast completion. */
export function getProjection(input: ProjectionInput): { date: string; balance: number }[] {
  const { completionDate, today } = input;
  const start = getMonthEnd(toISODate(parseISODate(today).plus({ days: 1 })));
  if (!completionDate || completionDate <= start) return [];

  const buckets = getBuckets(input);
  if (!buckets.some(isMoving)) return [];

  const currentMonth = getMonthEnd(today);
  for (const bucket of buckets) {
    const { balance, plans } = bucket;
    // More than was planned for this month takes nothing back.
    const remaining = Math.max(0, plans.get(currentMonth) ?? 0);
    bucket.balance = sumCurrencyAmounts([balance, remaining, start === currentMonth ? 0 : plans.get(start)]);
  }

  const points: { date: string; balance: number }[] = [];
  for (let date = start; date <= completionDate; date = getMonthEnd(toISODate(parseISODate(date).plus({ days: 1 })))) {
    if (date > start) {
      for (const bucket of buckets) {
        const growth = (1 + bucket.growthRate / 100) ** (1 / 12);
        bucket.balance = sumCurrencyAmounts([bucket.balance * growth, bucket.plans.get(date)]);
      }
    }
    points.push({ date, balance: sumCurrencyAmounts(buckets.map(({ balance }) => balance)) });
  }
  return points;
}
