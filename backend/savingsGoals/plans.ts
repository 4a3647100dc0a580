import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import { startOfMonth } from '../frame/months.ts';

export type Plan = Omit<Row<'savingsGoalPlan'>, 'householdId'>;

/** An account, or null for the general bucket. */
export type Bucket = string | null;

export const loadPlans = defineListLoader(
  ({ db }, goalIds) =>
    db.selectFrom('savingsGoalPlan').selectAll().where('goalId', 'in', goalIds).orderBy('month').execute(),
  ({ goalId }) => goalId,
);

/** What one bucket's plans, in the order of their months, say for a month. */
export const plannedIn = (plans: readonly Pick<Plan, 'month' | 'isOnwards' | 'cents'>[], month: string) =>
  (
    plans.find((plan) => plan.month === month && !plan.isOnwards) ??
    plans.findLast((plan) => plan.month <= month && plan.isOnwards)
  )?.cents ?? 0;

function toPlannedCents(amount: number | null | undefined, canTakeOut: boolean) {
  if (amount && amount < 0 && !canTakeOut) throw new Refusal("This amount can't be negative.", { field: 'amount' });
  return toCents(amount ?? 0, 'amount');
}

interface NewPlan {
  month: string;
  amount: number | null | undefined;
  toFuture?: boolean;
  /** Whether the amount can be negative: money that is to leave the goal. */
  canTakeOut?: boolean;
}

/** Plans a month of one bucket, or with `toFuture` every month from it on, whatever those had. */
export async function setPlan(
  { db }: Scope,
  goalId: string,
  accountId: Bucket,
  { month: day, amount, toFuture = true, canTakeOut = false }: NewPlan,
) {
  const month = startOfMonth(day);
  await db
    .deleteFrom('savingsGoalPlan')
    .where('goalId', '=', goalId)
    .where('accountId', 'is', accountId)
    .where((eb) =>
      toFuture ? eb('month', '>=', month) : eb.and([eb('month', '=', month), eb('isOnwards', '=', false)]),
    )
    .execute();
  const plan = { goalId, accountId, month, isOnwards: toFuture, cents: toPlannedCents(amount, canTakeOut) };
  await db.insertInto('savingsGoalPlan').values(plan).execute();
}

/** Plans nothing from a month until before another, and goes on there as planned. */
export async function skipMonths(scope: Scope, goalId: string, startMonth: string, endMonth: string) {
  if (startMonth >= endMonth) return;
  const lasting = (await loadPlans(scope, goalId)).filter(({ isOnwards }) => isOnwards);
  const rows = [...Map.groupBy(lasting, ({ accountId }) => accountId)].flatMap(([accountId, plans]) => {
    const toRow = (month: string, cents: number) => ({ goalId, accountId, month, isOnwards: true, cents });
    const isPlannedAnew = plans.some(({ month }) => month === endMonth);
    return [toRow(startMonth, 0), ...(isPlannedAnew ? [] : [toRow(endMonth, plannedIn(plans, endMonth))])];
  });
  await scope.db
    .deleteFrom('savingsGoalPlan')
    .where('goalId', '=', goalId)
    .where('month', '>=', startMonth)
    .where('month', '<', endMonth)
    .execute();
  await insertMany(scope.db, 'savingsGoalPlan', rows);
}

/** Drops the accounts' own plans from this month on. */
export async function clearAccountPlans({ db, today }: Scope, goalId: string) {
  const month = startOfMonth(today());
  const earlier = await db
    .selectFrom('savingsGoalPlan')
    .select('accountId')
    .distinct()
    .where('goalId', '=', goalId)
    .where('accountId', 'is not', null)
    .execute();
  await db
    .deleteFrom('savingsGoalPlan')
    .where('goalId', '=', goalId)
    .where('accountId', 'is not', null)
    .where('month', '>=', month)
    .execute();
  await insertMany(
    db,
    'savingsGoalPlan',
    earlier.map(({ accountId }) => ({ goalId, accountId, month, isOnwards: true, cents: 0 })),
  );
}

/** From a month on, what was planned from an account may come from anywhere, so that the budget stays the same. */
export async function releasePlans({ db, today }: Scope, accountId: string, since = startOfMonth(today())) {
  const goals = db.selectFrom('savingsGoalPlan').select('goalId').where('accountId', '=', accountId);
  const rows = await db
    .selectFrom('savingsGoalPlan')
    .selectAll()
    .where('goalId', 'in', goals)
    .where((eb) => eb.or([eb('accountId', '=', accountId), eb('accountId', 'is', null)]))
    .orderBy('month')
    .execute();
  if (rows.length === 0) return;

  const merged = [...Map.groupBy(rows, ({ goalId }) => goalId)].flatMap(([goalId, plans]) => {
    const [own, general] = [plans.filter((plan) => plan.accountId), plans.filter((plan) => !plan.accountId)];
    const onwards = (bucket: Plan[]) => bucket.filter(({ isOnwards }) => isOnwards);
    const laterMonths = (isOnwards: boolean) =>
      plans.filter((plan) => plan.isOnwards === isOnwards && plan.month >= since).map(({ month }) => month);
    const toRow = (month: string, isOnwards: boolean, cents: number) => ({
      goalId,
      accountId: null,
      month,
      isOnwards,
      cents,
    });
    return [
      ...[...new Set([since, ...laterMonths(true)])].map((month) =>
        toRow(month, true, plannedIn(onwards(own), month) + plannedIn(onwards(general), month)),
      ),
      ...[...new Set(laterMonths(false))].map((month) =>
        toRow(month, false, plannedIn(own, month) + plannedIn(general, month)),
      ),
      { ...toRow(since, true, 0), accountId },
    ];
  });
  await db
    .deleteFrom('savingsGoalPlan')
    .where('goalId', 'in', [...new Set(rows.map(({ goalId }) => goalId))])
    .where((eb) => eb.or([eb('accountId', '=', accountId), eb('accountId', 'is', null)]))
    .where('month', '>=', since)
    .execute();
  await insertMany(db, 'savingsGoalPlan', merged);
}
