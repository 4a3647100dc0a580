import { sumBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { listSteps, plannedIn, savePlan } from '../frame/plannedAmounts.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';

export type Plan = Omit<Row<'savingsGoalPlan'>, 'householdId'>;

/** An account, or null for the general bucket. */
export type Bucket = string | null;

export const loadPlans = defineListLoader(
  ({ db }, goalIds) =>
    db.selectFrom('savingsGoalPlan').selectAll().where('goalId', 'in', goalIds).orderBy('month').execute(),
  ({ goalId }) => goalId,
);

/** Plans a bucket anew from the first of these months on, or for that month alone. */
const saveBucket = (
  { db }: Scope,
  goalId: string,
  accountId: Bucket,
  months: string[],
  centsIn: (month: string) => number,
  isOnwards = true,
) => savePlan(db, 'savingsGoalPlan', { goalId, accountId }, months, centsIn, isOnwards);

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
  scope: Scope,
  goalId: string,
  accountId: Bucket,
  { month, amount, toFuture = true, canTakeOut = false }: NewPlan,
) {
  const cents = toPlannedCents(amount, canTakeOut);
  await saveBucket(scope, goalId, accountId, [startOfMonth(month)], () => cents, toFuture);
}

const readBuckets = async (scope: Scope, goalId: string) =>
  Map.groupBy(await loadPlans(scope, goalId), ({ accountId }) => accountId);

/** Plans nothing from a month until before another, and goes on there as planned. */
export async function skipMonths(scope: Scope, goalId: string, startMonth: string, endMonth: string) {
  if (startMonth >= endMonth) return;
  for (const [accountId, plans] of await readBuckets(scope, goalId)) {
    const months = [startMonth, ...listSteps([plans], endMonth)];
    const centsIn = (month: string) => (month < endMonth ? 0 : plannedIn(plans, month));
    await saveBucket(scope, goalId, accountId, months, centsIn);
  }
}

/** Drops the accounts' own plans from this month on. */
export async function clearAccountPlans(scope: Scope, goalId: string) {
  for (const accountId of (await readBuckets(scope, goalId)).keys()) {
    if (accountId) await saveBucket(scope, goalId, accountId, [startOfMonth(scope.today())], () => 0);
  }
}

/** From a month on, what was planned from an account may come from anywhere, so that the budget stays the same. */
export async function releasePlans(scope: Scope, accountId: string, since = startOfMonth(scope.today())) {
  const planned = scope.db.selectFrom('savingsGoalPlan').select('goalId').distinct().where('accountId', '=', accountId);
  for (const { goalId } of await planned.execute()) {
    const buckets = await readBuckets(scope, goalId);
    const both = [buckets.get(accountId) ?? [], buckets.get(null) ?? []];
    const centsIn = (month: string) => sumBy(both, (plans) => plannedIn(plans, month));
    await saveBucket(scope, goalId, null, listSteps(both, since), centsIn);
    await saveBucket(scope, goalId, accountId, [since], () => 0);
  }
}
