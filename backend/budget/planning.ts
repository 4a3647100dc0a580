import type { Scope } from '../frame/context.ts';
import { listSteps, savePlan, type PlannedAmount } from '../frame/plannedAmounts.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { correctPlan } from './correcting.ts';
import { readLastWritten } from './past.ts';
import { keyOf } from './plans.ts';
import { readSetup, type Setup } from './setup.ts';
import type { Owner } from './tables.ts';

/** Lists the months, from `start` on, in which the plan of any of these budgets changes, or that of a part of one. */
export function listStepsOf({ plans, budgets }: Setup, keys: string[], start: string) {
  const listPlans = (key: string): (readonly PlannedAmount[])[] => [
    plans.get(key) ?? [],
    ...(budgets.get(key)?.parts ?? []).flatMap(listPlans),
  ];
  return listSteps(keys.flatMap(listPlans), start);
}

/** Writes an owner's own amounts anew from the first of these months on, or for that month alone. */
export const saveOwn = (
  { db }: Scope,
  { categoryId, categoryGroupId }: Owner,
  months: string[],
  ownIn: (month: string) => number,
  isOnwards = true,
) => savePlan(db, 'budgetAmount', { categoryId, categoryGroupId, lender: '' }, months, ownIn, isOnwards);

/** Ends what common budgets have lent to a category, since somebody plans it by itself. */
async function endLoans({ db }: Scope, { plans, budgets }: Setup, owner: Owner, months: string[], isOnwards: boolean) {
  for (const loan of budgets.get(keyOf(owner))?.parts ?? []) {
    const lender = plans.get(loan)?.[0]?.lender ?? '';
    await savePlan(db, 'budgetAmount', { ...owner, lender }, months, () => 0, isOnwards);
  }
}

/**
 * Plans a month, or with `toFuture` every month from it on, whatever those had. Of a common budget, that changes the rest which
 * belongs to none of its parts, and so does what is planned for one of them.
 */
export async function plan(
  scope: Scope,
  owner: Owner,
  month: string,
  cents: number,
  { toFuture = false }: { toFuture?: boolean } = {},
) {
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const whole = setup.common.find((budget) => budget.parts.includes(key));
  const months = toFuture ? listStepsOf(setup, [key, whole?.key ?? key], month) : [month];
  const lastWritten = await readLastWritten(scope);
  const past = toFuture ? listPeriods('month', month, lastWritten) : [month];
  if (month <= lastWritten) await correctPlan(scope, setup, key, past, cents);
  const moreIn = (each: string) => cents - setup.plannedIn(key, each);
  if (owner.categoryId) await endLoans(scope, setup, owner, months, toFuture);
  const ownIn = (each: string) => (owner.categoryId ? cents : setup.ownIn(key, each) + moreIn(each));
  await saveOwn(scope, owner, months, ownIn, toFuture);
  if (whole) await saveOwn(scope, whole.owner, months, (each) => setup.ownIn(whole.key, each) - moreIn(each), toFuture);
}
