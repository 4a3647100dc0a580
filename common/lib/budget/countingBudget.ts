/*
 * Resolves which budget the money of a category or group counts against, from planning data that
 * covers one month. Both exported functions go through `findBudget`, which first takes the row of
 * the category or its group and then swaps in the shared flexible amounts where those apply. A
 * category gives at most one budget, while a group gives a list that is empty when nothing counts.
 */
import { partition } from 'es-toolkit';
import {
  BudgetSystem,
  CategoryGroupType,
  type BudgetRowAmountsFieldsFragment as MonthlyAmounts,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '../../generated/graphql';
import { sharesFlexibleBudget } from '../../rules/budgets';
import { isNotNil } from '../guards';
import { sumBudgetAmountFields, toBudgetAmounts, type BudgetAmounts } from './amounts';
import { getVariability } from './variability';

type Group = PlanningData['categoryGroups'][number];
type Category = Group['categories'][number];

/** What a category's money counts against: its own budget, that of its whole group, or the flexible one. */
interface CountingBudget {
  kind: 'category' | 'group' | 'flexible';
  amounts: BudgetAmounts;
}

export const FLEXIBLE_BUDGET_TITLE = 'Flexible budget';

/** The data is of one month, so there is one entry. */
const toAmounts = (row?: { monthlyAmounts: readonly MonthlyAmounts[] }) =>
  row?.monthlyAmounts[0] && toBudgetAmounts(row.monthlyAmounts[0]);

function findBudget(data: PlanningData, group: Group, category?: Category): CountingBudget | undefined {
  const { monthlyAmountsByCategory, monthlyAmountsByCategoryGroup, monthlyAmountsForFlexExpense } = data.budgetData;
  // Without a category, as when a whole group is looked up, only the transfer check can end the
  // search here.
  if (group.type === CategoryGroupType.TRANSFER || category?.excludeFromBudget) return undefined;
  const kind = group.groupLevelBudgetingEnabled ? 'group' : 'category';
  const amounts = toAmounts(
    kind === 'group'
      ? monthlyAmountsByCategoryGroup.find((row) => row.categoryGroup.id === group.id)
      : monthlyAmountsByCategory.find((row) => row.category.id === category?.id),
  );
  // The sharing rule below reads the planned amount and rollover type from this row, so without
  // one there is no flexible budget either.
  if (!amounts) return undefined;
  const isShared = sharesFlexibleBudget({
    isFlexBudgeting: data.budgetSystem === BudgetSystem.FIXED_AND_FLEX,
    budgetVariability: getVariability(group, category),
    planned: amounts.budgeted,
    rolloverType: amounts.rolloverType,
  });
  // If the month has no flexible amounts, the result falls back to the row's own budget.
  const shared = isShared && toAmounts(monthlyAmountsForFlexExpense);
  return shared ? { kind: 'flexible', amounts: shared } : { kind, amounts };
}

export function findBudgetOfCategory(data: PlanningData, categoryId: string) {
  const isWanted = ({ id }: Category) => id === categoryId;
  const group = data.categoryGroups.find(({ categories }) => categories.some(isWanted));
  return group && findBudget(data, group, group.categories.find(isWanted));
}

/** The group's own budget, or the sum of those that its categories have, and the flexible one where any shares that. */
export function findBudgetsOfGroup(data: PlanningData, groupId: string): CountingBudget[] {
  const group = data.categoryGroups.find(({ id }) => id === groupId);
  if (!group) return [];
  if (group.groupLevelBudgetingEnabled) return [findBudget(data, group)].filter(isNotNil);
  const budgets = group.categories.map((category) => findBudget(data, group, category)).filter(isNotNil);
  // Each flexible entry carries the same shared amounts, so one is kept and none is added to the
  // sum. With own budgets of 100 and 50 and three flexible categories, the result is a group
  // budget of 150 followed by one flexible budget.
  const [shared, own] = partition(budgets, ({ kind }) => kind === 'flexible');
  const sum = { kind: 'group' as const, amounts: sumBudgetAmountFields(own.map(({ amounts }) => amounts)) };
  return [...(own.length > 0 ? [sum] : []), ...shared.slice(0, 1)];
}
