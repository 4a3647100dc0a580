import type { Scope } from '../frame/context.ts';
import { defineJob } from '../frame/jobs.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { readBudget } from './budget.ts';
import { saveRollover } from './funds.ts';
import { plan } from './planning.ts';
import { keyOf } from './plans.ts';
import { readSetup } from './setup.ts';
import type { Owner } from './tables.ts';

/**
 * With a flexible budget, what is set aside for rare expenses is kept until they come. Their money begins to roll over in
 * this month, unless it does already or nothing is planned.
 */
export async function keepNonMonthly(scope: Scope, month: string, isMeant = (_id: string) => true) {
  const { isFlex, plannable, rollovers, plannedIn } = await readSetup(scope);
  if (!isFlex) return;
  const begun = { rolloverEnabled: true, rolloverStartMonth: month, isAutomatic: true };
  for (const { item, owner } of plannable) {
    const { id, variability } = item;
    const rollsOver = rollovers.get(id)?.some(({ endMonth }) => !endMonth);
    const isNew = variability === 'non_monthly' && !rollsOver && plannedIn(id, month) > 0;
    if (isNew && isMeant(id)) await saveRollover(scope, owner, begun, variability);
  }
}

/**
 * What began to roll over by itself ceases to when the reason for it has gone. The little that it has carried into this month
 * stays there, and goes no further. Savings of more than a month go on, since somebody may count on them by now.
 */
export async function ceaseToKeep(scope: Scope, isMeant = (_id: string) => true) {
  const month = startOfMonth(scope.today());
  const { db } = scope;
  const open = await db
    .selectFrom('budgetRollover')
    .selectAll()
    .where('isAutomatic', '=', true)
    .where('endMonth', 'is', null)
    .execute();
  const { byCategory, byGroup } = await readBudget(scope, addMonths(month, -1), month);
  for (const rollover of open) {
    const key = keyOf(rollover);
    const [before] = byCategory.get(key) ?? byGroup.get(key) ?? [];
    if (!isMeant(key) || before?.rollover) continue;
    const { id, startMonth } = rollover;
    if (startMonth >= month) await db.deleteFrom('budgetRollover').where('id', '=', id).execute();
    else await db.updateTable('budgetRollover').set({ endMonth: month }).where('id', '=', id).execute();
  }
}

/** For all that has been planned so far. */
export const keepPlanned = defineJob({
  name: 'budget.keepNonMonthly',
  run: ({ transact }) => transact((scope) => keepNonMonthly(scope, startOfMonth(scope.today()))),
});

/** Plans like `plan`. The first plan for something rare begins its rollover; whoever ends that later has ended it. */
export async function planOwn(
  scope: Scope,
  owner: Owner,
  month: string,
  cents: number,
  options?: { toFuture?: boolean },
) {
  const key = keyOf(owner);
  const { plans, common } = await readSetup(scope);
  const keys = [key, ...(common.find((budget) => budget.key === key)?.parts ?? [])];
  const isFirst = keys.every((each) => (plans.get(each) ?? []).every((amount) => amount.cents <= 0));
  await plan(scope, owner, month, cents, options);
  if (isFirst) await keepNonMonthly(scope, month, (id) => id === key);
}
