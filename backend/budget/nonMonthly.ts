import { listCategories, listCategoryGroups } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { defineJob } from '../frame/jobs.ts';
import { newId } from '../frame/ids.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { readPreferences } from '../household/preferences.ts';
import { readLedger } from './ledger.ts';
import { keyOf, ownerOfCategory, ownerOfGroup, plan, plannedIn, readPlannedAmounts } from './plans.ts';
import { readRollovers, saveRollover, saveRollovers } from './rollovers.ts';
import type { Owner } from './tables.ts';

/**
 * With a flexible budget, what is set aside for rare expenses is kept until they come. Their money begins to roll over in
 * this month, unless it does already or nothing is planned.
 */
export async function keepNonMonthly(scope: Scope, month: string, isMeant = (_id: string) => true) {
  if ((await readPreferences(scope)).budgetSystem !== 'fixed_and_flex') return;
  const plans = await readPlannedAmounts(scope);
  const rollovers = await readRollovers(scope);
  const owners = [
    ...(await listCategories(scope)).map((item) => ({ ...item, owner: ownerOfCategory(item.id) })),
    ...(await listCategoryGroups(scope)).map((item) => ({ ...item, owner: ownerOfGroup(item.id) })),
  ];
  const begun = { rolloverEnabled: true, rolloverStartMonth: month, isAutomatic: true };
  for (const { id, owner, variability } of owners) {
    const rollsOver = rollovers.get(id)?.some(({ endMonth }) => !endMonth);
    const isNew = variability === 'non_monthly' && !rollsOver && plannedIn(plans.get(id) ?? [], month) > 0;
    if (isNew && isMeant(id)) await saveRollover(scope, owner, begun, variability);
  }
}

/**
 * What began to roll over by itself ceases to when the reason for it has gone. The little that it has carried into this month
 * stays there, and goes no further. Savings of more than a month go on, since somebody may count on them by now.
 */
export async function ceaseToKeep(scope: Scope, isMeant = (_id: string) => true) {
  const { month, rollovers, carriedInto } = await readLedger(scope);
  const changes = [...rollovers].flatMap(([key, before]) => {
    const open = before.find(({ endMonth, isAutomatic }) => !endMonth && isAutomatic);
    if (!open || !isMeant(key) || carriedInto(key, addMonths(month, -1)) !== 0) return [];
    const startingCents = open.startMonth > month ? 0 : carriedInto(key, month);
    const held = { ...open, id: newId(), startMonth: month, endMonth: addMonths(month, 1), startingCents };
    const after = [
      ...before.filter((period) => period !== open),
      ...(open.startMonth < month ? [{ ...open, endMonth: month }] : []),
      ...(startingCents === 0 ? [] : [held]),
    ];
    return [{ before, after }];
  });
  await saveRollovers(scope, changes);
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
  const before = (await readPlannedAmounts(scope)).get(key) ?? [];
  await plan(scope, owner, month, cents, options);
  if (before.every((amount) => amount.cents <= 0)) await keepNonMonthly(scope, month, (id) => id === key);
}
