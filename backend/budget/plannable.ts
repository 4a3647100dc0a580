import type { Category, CategoryGroup } from '../categories/categories.ts';
import { ownerOfCategory, ownerOfGroup } from './plans.ts';

/** Whether a category's money is part of the budget at all. */
export const isInBudget = ({ type, excludeFromBudget, isDisabled }: Category) =>
  type !== 'transfer' && !excludeFromBudget && !isDisabled;

/** Whether its money is part of the flexible budget's, in a household that has one. */
export const isFlexible = (category: Category) => isInBudget(category) && category.variability === 'flexible';

/** Every category and group that can have a plan of its own, each with the categories whose money it sums up. */
export function listPlannable(groups: CategoryGroup[], categories: Category[]) {
  const counting = categories.filter(isInBudget);
  const whole = groups.filter((group) => group.groupLevelBudgetingEnabled && group.type !== 'transfer');
  const wholeIds = new Set(whole.map(({ id }) => id));
  return [
    ...counting
      .filter(({ groupId }) => !wholeIds.has(groupId))
      .map((item) => ({ item, owner: ownerOfCategory(item.id), members: [item] })),
    ...whole.map((item) => ({
      item,
      owner: ownerOfGroup(item.id),
      members: counting.filter(({ groupId }) => groupId === item.id),
    })),
  ];
}
