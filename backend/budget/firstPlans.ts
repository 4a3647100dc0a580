import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import type { ResetBudgetMutationInput } from '../generated/resolvers.ts';
import { readBudgetItem } from './editing.ts';
import { keepNonMonthly } from './nonMonthly.ts';
import { isFlexible, listPlannable } from './plannable.ts';
import { plan } from './planning.ts';
import { FLEXIBLE_BUCKET, keyOf, readPlannedAmounts } from './plans.ts';
import { readUsual } from './usual.ts';

async function tellOfProposal(scope: Scope) {
  for (const feature of scope.features) await feature.onPlansProposed?.(scope);
}

/** Plans what has no plan yet, from a month onwards. */
export async function fillPlans(scope: Scope, { startDate, filters, overwriteExisting }: ResetBudgetMutationInput) {
  const month = startOfMonth(startDate ?? scope.today());
  const { categoryType, budgetVariability, categoryIds } = filters ?? {};
  const planned = await readPlannedAmounts(scope);
  const { groups, categories, usualOf } = await readUsual(scope);
  for (const { item, owner, members } of listPlannable(groups, categories)) {
    const isWanted =
      (overwriteExisting || !planned.has(keyOf(owner))) &&
      (!categoryType || item.type === categoryType) &&
      (!budgetVariability || item.variability === budgetVariability) &&
      (!categoryIds || members.some(({ id }) => categoryIds.includes(id)));
    if (isWanted) await plan(scope, owner, month, usualOf(item, members), { toFuture: true });
  }
  await keepNonMonthly(scope, month, (id) => !planned.has(id));
  await tellOfProposal(scope);
}

export async function fillFlexiblePlan(scope: Scope, startDate?: string | null) {
  const month = startOfMonth(startDate ?? scope.today());
  if (!(await readPlannedAmounts(scope)).has(keyOf(FLEXIBLE_BUCKET))) {
    const { categories, usualOf } = await readUsual(scope);
    const members = categories.filter(isFlexible);
    const cents = usualOf({ type: 'expense', variability: 'flexible' }, members);
    await plan(scope, FLEXIBLE_BUCKET, month, cents, { toFuture: true });
    await tellOfProposal(scope);
  }
  return readBudgetItem(scope, FLEXIBLE_BUCKET, month);
}
