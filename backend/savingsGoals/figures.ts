import { sumBy } from 'es-toolkit';
import { sql } from 'kysely';
import { loadAccount } from '../accounts/accounts.ts';
import { isOn } from '../flags/treatments.ts';
import type { Scope } from '../frame/context.ts';
import { defineListLoader, defineLoader } from '../frame/loaders.ts';
import { addMonths, countMonths, startOfMonth } from '../frame/months.ts';
import { plannedIn } from '../frame/plannedAmounts.ts';
import type { Row } from '../frame/tables.ts';
import type { GoalEventType, GoalStatus } from '../generated/resolvers.ts';
import { selectLinks } from './accountMoney.ts';
import { forecastCompletion } from './forecast.ts';
import { loadGoal, type Goal } from './goals.ts';
import { loadPlans, type Bucket, type Plan } from './plans.ts';

/** A month's events of one kind in one account, added up. */
interface Tally {
  goalId: string;
  accountId: string | null;
  type: GoalEventType;
  includeInBudget: boolean;
  /** What an account held when it was linked. */
  isInitial: boolean;
  month: string;
  cents: number;
  /** The sum of those that added money. */
  inCents: number;
}

/** The first day of an event's month. */
const MONTH = sql<string>`substr(date, 1, 7) || '-01'`.as('month');

const loadTallies = defineListLoader<Tally>(
  ({ db }, goalIds) =>
    db
      .selectFrom('savingsGoalEvent')
      .select(({ fn }) => [
        'goalId',
        'accountId',
        'type',
        'includeInBudget',
        'isInitial',
        MONTH,
        fn.sum<number>('cents').as('cents'),
        sql<number>`sum(max(cents, 0))`.as('inCents'),
      ])
      .where('goalId', 'in', goalIds)
      .where('isSplit', '=', false)
      .groupBy(['goalId', 'accountId', 'type', 'includeInBudget', 'isInitial', 'month'])
      .execute(),
  ({ goalId }) => goalId,
);

/**
 * Loads what only moved from one of a goal's accounts to another, as amounts that left one and came to another in the same month. Such a
 * tally takes off again what the other seems to have got.
 */
const loadMoved = defineListLoader<Tally>(
  async ({ db }, goalIds) => {
    const moved = await db
      .selectFrom('savingsGoalEvent')
      .select([
        'goalId',
        MONTH,
        sql<string>`max(accountId) filter (where cents > 0)`.as('accountId'),
        sql<number>`-max(cents) * min(sum(cents > 0), sum(cents < 0))`.as('inCents'),
      ])
      .where('goalId', 'in', goalIds)
      .where('isSplit', '=', false)
      .where('includeInBudget', '=', true)
      .where('type', 'in', ['contribution', 'withdrawal', 'rebalance'])
      .groupBy(['goalId', 'month', sql`abs(cents)`])
      .having(({ fn }) => fn.count('accountId').distinct(), '>', 1)
      .execute();
    return moved.map((each) => ({ ...each, type: 'rebalance', includeInBudget: true, isInitial: false, cents: 0 }));
  },
  ({ goalId }) => goalId,
);

const loadLinksOfGoal = defineListLoader<Row<'savingsGoalLink'>>(
  (scope, goalIds) => selectLinks(scope).where('link.goalId', 'in', goalIds).execute(),
  ({ goalId }) => goalId,
);

const sumOf = (tallies: readonly { cents: number }[]) => sumBy(tallies, ({ cents }) => cents);

/** A month's plan for one account, or for what may come from anywhere, and what has come of it. */
interface PlannedBucket {
  accountId: Bucket;
  planned: number;
  /** Contributions less withdrawals. */
  actual: number;
  /** Contributions alone. */
  contributed: number;
}

export interface BucketAmounts extends PlannedBucket {
  /** What is still to come of the plan. */
  remaining: number;
}

/** Adds up contributions. What an account earns goes up and down each day, so of that the month's sum counts. */
const sumContributed = (tallies: readonly Tally[]) =>
  sumBy(tallies, ({ type, cents, inCents }) => (type === 'price_change' ? Math.max(0, cents) : inCents));

/**
 * Works out what is still to come of a month's plan: the plan less the contributions. Withdrawals don't count, since nobody expects that
 * money back in the same month. It is below 0 only where the month as a whole has more than its plan. What came to one bucket beyond its
 * plan makes up for what the others lack.
 */
function addRemaining(buckets: readonly PlannedBucket[]): BucketAmounts[] {
  const missingFrom = ({ planned, contributed }: PlannedBucket) => planned - contributed;
  const excess = sumActual(buckets) - sumPlanned(buckets);
  let left = excess > 0 ? -excess : Math.max(0, sumBy([...buckets], missingFrom));
  return buckets.map((bucket) => {
    const remaining = bucket.accountId ? Math.max(0, Math.min(left, missingFrom(bucket))) : left;
    left -= remaining;
    return { ...bucket, remaining };
  });
}

/** What a goal comes to, in cents, all of it worked out from its events and its plans. */
function createFigures(scope: Scope, goal: Goal, tallies: Tally[], plans: Plan[], linkedAccountIds: string[]) {
  const currentMonth = startOfMonth(scope.today());
  const ofType = (...types: GoalEventType[]) => sumOf(tallies.filter(({ type }) => types.includes(type)));
  const withSpending = sumOf(tallies);
  const withoutSpending = withSpending - ofType('spending');
  const netContribution = goal.isSinkingFund ? withSpending : withoutSpending;
  const progress = goal.targetCents ? Math.max(0, netContribution / goal.targetCents) : 0;

  const byAccount = Map.groupBy(tallies, ({ accountId }) => accountId);
  const knownIds = [...byAccount.keys()].flatMap((accountId) => accountId ?? []);
  const allocations = knownIds.sort().map((accountId) => {
    const ofAccount = byAccount.get(accountId) ?? [];
    const total = goal.archivedAt ? 0 : sumOf(ofAccount);
    const part = (type: GoalEventType) => sumOf(ofAccount.filter((tally) => tally.type === type));
    const contributions = part('contribution') + part('migration');
    const [withdrawals, spending] = [part('withdrawal'), part('spending')];
    // What an archived goal has given back counts here too, so that the parts make the total.
    return {
      accountId,
      contributions,
      withdrawals,
      spending,
      adjustments: total - contributions - withdrawals - spending,
      total,
    };
  });

  const plansByBucket = Map.groupBy(plans, ({ accountId }) => accountId);
  const plannedFor = (accountId: Bucket, month: string) => plannedIn(plansByBucket.get(accountId) ?? [], month);
  const planningAccountIds = [...plansByBucket]
    .filter(([, own]) => own.some(({ month, cents }) => month > currentMonth && cents) || plannedIn(own, currentMonth))
    .flatMap(([accountId]) => accountId ?? []);
  const accountIds = new Set([
    ...allocations.filter(({ total }) => total !== 0).map(({ accountId }) => accountId),
    ...linkedAccountIds,
    ...planningAccountIds,
  ]);
  const actualByMonth = Map.groupBy(
    tallies.filter(({ includeInBudget, type }) => includeInBudget && type !== 'spending'),
    ({ month }) => month,
  );

  function addUpBudget(month: string): BucketAmounts[] {
    const actual = actualByMonth.get(month) ?? [];
    const plannedThen = [...plansByBucket.keys()].filter((accountId) => accountId && plannedFor(accountId, month));
    const own = [...new Set([...accountIds, ...plannedThen.flatMap((accountId) => accountId ?? [])])]
      .sort()
      .map((accountId) => {
        const planned = plannedFor(accountId, month);
        return { accountId, planned, moves: planned ? actual.filter((tally) => tally.accountId === accountId) : [] };
      });
    const others = actual.filter((tally) => !own.some(({ moves }) => moves.includes(tally)));
    return addRemaining(
      [...own, { accountId: null, planned: plannedFor(null, month), moves: others }].map(({ moves, ...bucket }) => ({
        ...bucket,
        actual: sumOf(moves),
        contributed: sumContributed(moves),
      })),
    );
  }

  // What the goals update carried over was there before.
  const thisMonth = sumOf(
    tallies.filter(
      ({ month, type }) =>
        month === currentMonth && type !== 'migration' && (goal.isSinkingFund || type !== 'spending'),
    ),
  );

  const sumOfType = (firstMonth: string, lastMonth: string, ...types: GoalEventType[]) =>
    sumOf(
      tallies.filter(
        ({ month, type, isInitial }) => month >= firstMonth && month <= lastMonth && !isInitial && types.includes(type),
      ),
    );

  /** Adds up what people put into the goal or took out of it, without what an account held when the goal got it. */
  const sumAdded = (firstMonth: string, lastMonth: string) =>
    sumOfType(firstMonth, lastMonth, 'contribution', 'withdrawal', 'rebalance');

  /** Adds up what the goal's own accounts have earned or lost by themselves: interest, dividends and prices. */
  const sumEarned = (firstMonth: string, lastMonth: string) => sumOfType(firstMonth, lastMonth, 'price_change');

  const lastChange = [...plans, ...tallies].reduce((last, { month }) => (month > last ? month : last), currentMonth);
  const steadyMonth = addMonths(lastChange, 1);
  const budgets = new Map<string, BucketAmounts[]>();

  /** A month's buckets, the general one last. It counts what came from accounts that have no plan of their own. */
  function budgetOf(month: string) {
    const equalMonth = month < steadyMonth ? month : steadyMonth;
    const budget = budgets.get(equalMonth) ?? addUpBudget(equalMonth);
    budgets.set(equalMonth, budget);
    return budget;
  }

  const plannedInAll = (month: string) => sumPlanned(budgetOf(month));
  const laterMonths = plans
    .flatMap(({ month }) => [month, addMonths(month, 1)])
    .filter((month) => month > currentMonth);

  /** The money in each bucket with its growth, as a projection of the goal begins. */
  async function readBuckets() {
    // Of an account that isn't the goal's as a whole, the interest stays free.
    const growingIds = (await isOn(scope, 'feat-savings-goals-growth-rates')) ? linkedAccountIds : [];
    const own = await Promise.all(
      [...accountIds].map(async (accountId) => {
        const account = growingIds.includes(accountId) ? await loadAccount(scope, accountId) : undefined;
        const held = allocations.find((allocation) => allocation.accountId === accountId);
        return { accountId, growthRate: account?.growthRate ?? 0, cents: Math.max(0, held?.total ?? 0) };
      }),
    );
    return [...own, { accountId: null, growthRate: 0, cents: netContribution - sumOf(own) }];
  }

  async function readForecast() {
    if (goal.archivedAt || !goal.targetCents || progress >= 1) return null;
    const buckets = await readBuckets();
    const isMoving =
      plans.some(({ cents }) => cents > 0) || buckets.some(({ growthRate, cents }) => growthRate > 0 && cents > 0);
    if (!isMoving) return null;
    const months = Array.from({ length: countMonths(currentMonth, steadyMonth) + 1 }, (_, index) =>
      budgetOf(addMonths(currentMonth, index)),
    );
    const remainingOf = (accountId: Bucket) =>
      months.map((budget) => budget.find((bucket) => bucket.accountId === accountId)?.remaining ?? 0);
    return forecastCompletion(
      buckets.map((bucket) => ({ ...bucket, remaining: remainingOf(bucket.accountId) })),
      goal.targetCents,
      scope.today(),
    );
  }

  let forecast: Promise<string | null> | undefined;
  const getForecast = () => (forecast ??= readForecast());

  return {
    goal,
    withSpending,
    withoutSpending,
    netContribution,
    progress,
    contributions: ofType('contribution', 'migration'),
    withdrawals: ofType('withdrawal'),
    spending: ofType('spending'),
    rebalances: ofType('rebalance', 'price_change', 'transaction_adjustment'),
    sumAdded,
    sumEarned,
    thisMonth,
    allocations,
    linkedAccountIds,
    budgetOf,
    currentBudget: budgetOf(currentMonth),
    hasOtherLaterPlan: laterMonths.some((month) => plannedInAll(month) !== plannedInAll(currentMonth)),
    readBuckets,
    getForecast,

    async readStatus(): Promise<GoalStatus | null> {
      if (goal.archivedAt) return 'archived';
      if (progress >= 1) return 'completed';
      if (!goal.targetCents || !goal.targetDate) return null;
      const completion = await getForecast();
      if (!completion || completion > goal.targetDate) return 'at_risk';
      return completion < goal.targetDate ? 'ahead' : 'on_track';
    },

    async countMonthsLeft() {
      if (progress >= 1) return 0;
      const completion = await getForecast();
      return completion === null ? null : countMonths(currentMonth, completion);
    },
  };
}

export const sumPlanned = (buckets: readonly PlannedBucket[]) => sumBy([...buckets], ({ planned }) => planned);
export const sumActual = (buckets: readonly PlannedBucket[]) => sumBy([...buckets], ({ actual }) => actual);
export const sumRemaining = (buckets: readonly BucketAmounts[]) => sumBy([...buckets], ({ remaining }) => remaining);

export type Figures = ReturnType<typeof createFigures>;

export const loadFigures = defineLoader<Figures>(async (scope, goalIds) => {
  const figures = await Promise.all(
    goalIds.map(async (id) => {
      const [goal, tallies, moved, plans, links] = await Promise.all([
        loadGoal(scope, id),
        loadTallies(scope, id),
        loadMoved(scope, id),
        loadPlans(scope, id),
        loadLinksOfGoal(scope, id),
      ]);
      const linkedAccountIds = links.map(({ accountId }) => accountId);
      return goal ? [[id, createFigures(scope, goal, [...tallies, ...moved], plans, linkedAccountIds)] as const] : [];
    }),
  );
  return new Map(figures.flat());
});
