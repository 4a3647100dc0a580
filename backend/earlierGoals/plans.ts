import type { Scope } from '../frame/context.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { savePlan, type PlannedAmount } from '../frame/plannedAmounts.ts';
import { Refusal } from '../frame/refusal.ts';

export const loadPlans = defineListLoader(
  ({ db }, goalIds) =>
    db.selectFrom('earlierGoalPlan').selectAll().where('goalId', 'in', goalIds).orderBy('month').execute(),
  ({ goalId }) => goalId,
);

/** What holds from a month on, whatever single months have; null if nothing was ever planned. */
export const plannedOnwards = (plans: readonly PlannedAmount[], month: string) =>
  plans.findLast((plan) => plan.isOnwards && plan.month <= month)?.cents ?? null;

export const plannedIn = (plans: readonly PlannedAmount[], month: string) =>
  plans.find((plan) => !plan.isOnwards && plan.month === month)?.cents ?? plannedOnwards(plans, month);

/** Plans one month, or with `toFuture` every month from it on, whatever those had. */
export async function setPlan(
  { db }: Scope,
  goalId: string,
  { month, amount, toFuture }: { month: string; amount: number | null; toFuture: boolean },
) {
  if (amount && amount < 0) throw new Refusal("This amount can't be negative.", { field: 'amount' });
  const cents = toCents(amount ?? 0, 'amount');
  await savePlan(db, 'earlierGoalPlan', { goalId }, [startOfMonth(month)], () => cents, toFuture);
}
