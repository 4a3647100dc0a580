import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import type { ResetBudgetMutationInput } from '../generated/resolvers.ts';
import { readBudgetItem } from './editing.ts';
import { keepNonMonthly } from './nonMonthly.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, ownerOfGroup, plan, readPlannedAmounts } from './plans.ts';
import { readUsual } from './usual.ts';

/** Proposes an amount for each budget from what the household used to spend and earn. */
async function readProposals(scope: Scope) {
  const { counting, groups, usualOf } = await readUsual(scope);
  const wholeGroups = groups.filter((group) => group.groupLevelBudgetingEnabled && group.type !== 'transfer');
  const wholeIds = new Set(wholeGroups.map(({ id }) => id));
  const items = [
    ...counting
      .filter(({ groupId }) => !wholeIds.has(groupId))
      .map((item) => ({ item, members: [item], owner: ownerOfCategory(item.id) })),
    ...wholeGroups.map((item) => ({
      item,
      members: counting.filter(({ groupId }) => groupId === item.id),
      owner: ownerOfGroup(item.id),
    })),
  ];
  return items.map((each) => ({ ...each, cents: usualOf(each.item, each.members) }));
}

/** Plans what has no plan yet, from a month onwards. */
export async function fillPlans(scope: Scope, { startDate, filters, overwriteExisting }: ResetBudgetMutationInput) {
  const month = startOfMonth(startDate ?? scope.today());
  const { categoryType, budgetVariability, categoryIds } = filters ?? {};
  const planned = await readPlannedAmounts(scope);
  for (const { item, owner, cents, members } of await readProposals(scope)) {
    const isWanted =
      (overwriteExisting || !planned.has(keyOf(owner))) &&
      (!categoryType || item.type === categoryType) &&
      (!budgetVariability || item.variability === budgetVariability) &&
      (!categoryIds || members.some(({ id }) => categoryIds.includes(id)));
    if (isWanted) await plan(scope, owner, month, cents, { toFuture: true });
  }
  await keepNonMonthly(scope, month, (id) => !planned.has(id));
}

export async function fillFlexiblePlan(scope: Scope, startDate?: string | null) {
  const month = startOfMonth(startDate ?? scope.today());
  if (!(await readPlannedAmounts(scope)).has(keyOf(FLEXIBLE_BUCKET))) {
    const { counting, usualOf } = await readUsual(scope);
    const members = counting.filter(({ variability }) => variability === 'flexible');
    const cents = usualOf({ type: 'expense', variability: 'flexible' }, members);
    await plan(scope, FLEXIBLE_BUCKET, month, cents, { toFuture: true });
  }
  return readBudgetItem(scope, FLEXIBLE_BUCKET, month);
}
