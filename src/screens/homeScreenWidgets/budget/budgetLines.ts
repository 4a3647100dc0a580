import { maxBy } from 'es-toolkit';
import { BUDGET_VARIABILITY_TO_TITLE_MAPPING } from '@common/constants/budget';
import {
  BudgetSystem,
  BudgetVariability,
  CategoryGroupType,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '@common/generated/graphql';
import type { BudgetAmountType } from '@common/lib/budget/amounts';
import { findBudgetOfCategory } from '@common/lib/budget/countingBudget';
import { isNotNil } from '@common/lib/guards';
import { sortByOrder } from '@common/lib/ordering';

/** Stands for the flexible budget as a whole where a category's id is expected. */
export const FLEX_BUDGET_CATEGORY_ID = 'flexible';

const FLEX_BUDGET_ICON = '💸';
const { INCOME, EXPENSE } = CategoryGroupType;

/** One line of this month's budget. */
export type BudgetWidgetData = {
  /** Empty while there is no line. */
  categoryId: string;
  categoryName: string;
  categoryIcon: string;
  plannedCashFlowAmount: number | null;
  actualAmount: number | null;
  remainingAmount: number | null;
  type: BudgetAmountType | null;
  /** Set where what is left of earlier months counts as well. */
  rolloverType: string | null;
};

export const DEFAULT_BUDGET_WIDGET_DATA: BudgetWidgetData = {
  categoryId: '',
  categoryName: '',
  categoryIcon: '',
  plannedCashFlowAmount: null,
  actualAmount: null,
  remainingAmount: null,
  type: null,
  rolloverType: null,
};

/** A failure is drawn as the placeholder. */
export const ERROR_BUDGET_WIDGET_DATA: BudgetWidgetData = { ...DEFAULT_BUDGET_WIDGET_DATA };

/** The groups whose categories have a budget of their own, with those categories, as the budget lists them. */
export const getBudgetedGroups = ({ categoryGroups }: Pick<PlanningData, 'categoryGroups'>) =>
  [INCOME, EXPENSE].flatMap((type) =>
    sortByOrder(categoryGroups.filter((group) => group.type === type && !group.groupLevelBudgetingEnabled)).map(
      (group) => ({
        ...group,
        categories: sortByOrder(group.categories.filter(({ excludeFromBudget }) => !excludeFromBudget)),
      }),
    ),
  );

/** The range is one month, so there is one entry. */
function toFigures([month]: PlanningData['budgetData']['monthlyAmountsForFlexExpense']['monthlyAmounts']) {
  return {
    plannedCashFlowAmount: month?.plannedCashFlowAmount ?? null,
    actualAmount: month?.actualAmount ?? null,
    remainingAmount: month?.remainingAmount ?? null,
    rolloverType: month?.rolloverType ?? null,
  };
}

function getCategoryLines(data: PlanningData): BudgetWidgetData[] {
  const rows = new Map(data.budgetData.monthlyAmountsByCategory.map((row) => [row.category.id, row]));
  return getBudgetedGroups(data).flatMap(({ type, categories }) =>
    categories
      .map(({ id, name, icon }) => {
        const row = rows.get(id);
        return (
          row && { categoryId: id, categoryName: name, categoryIcon: icon, type, ...toFigures(row.monthlyAmounts) }
        );
      })
      .filter(isNotNil),
  );
}

const getCategoryBudgetData = (data: PlanningData, wantedId: string) =>
  getCategoryLines(data).find(({ categoryId }) => categoryId === wantedId);

export const getFlexBudgetData = (data: PlanningData): BudgetWidgetData => ({
  categoryId: FLEX_BUDGET_CATEGORY_ID,
  categoryName: BUDGET_VARIABILITY_TO_TITLE_MAPPING[BudgetVariability.FLEXIBLE],
  categoryIcon: FLEX_BUDGET_ICON,
  type: BudgetVariability.FLEXIBLE,
  ...toFigures(data.budgetData.monthlyAmountsForFlexExpense.monthlyAmounts),
});

/** The expense with the largest plan. */
const getDefaultCategoryData = (data: PlanningData) =>
  maxBy(
    getCategoryLines(data).filter(({ type }) => type === EXPENSE),
    ({ plannedCashFlowAmount }) => plannedCashFlowAmount ?? 0,
  );

export const hasFlexBudget = ({ budgetSystem }: Pick<PlanningData, 'budgetSystem'>) =>
  budgetSystem === BudgetSystem.FIXED_AND_FLEX;

const getDefaultDataBasedOnBudgetSystem = (data: PlanningData) =>
  hasFlexBudget(data) ? getFlexBudgetData(data) : (getDefaultCategoryData(data) ?? ERROR_BUDGET_WIDGET_DATA);

/** The category that a person chose, where it counts against another budget: with the figures and the name of that. */
function getSharedLine(data: PlanningData, categoryId: string): BudgetWidgetData | undefined {
  const budget = findBudgetOfCategory(data, categoryId);
  if (budget?.kind === 'flexible') return getFlexBudgetData(data);
  const group = data.categoryGroups.find(({ categories }) => categories.some(({ id }) => id === categoryId));
  if (budget?.kind !== 'group' || !group) return undefined;
  const row = data.budgetData.monthlyAmountsByCategoryGroup.find((each) => each.categoryGroup.id === group.id);
  const icon = group.categories.find(({ id }) => id === categoryId)?.icon ?? '';
  return (
    row && {
      categoryId,
      categoryName: group.name,
      categoryIcon: icon,
      type: group.type,
      ...toFigures(row.monthlyAmounts),
    }
  );
}

/** The line that a person chose, or the household's default where there is no such line (any more). */
export function chooseBudgetLine(data: PlanningData, categoryId: string): BudgetWidgetData {
  if (categoryId !== FLEX_BUDGET_CATEGORY_ID) {
    return (
      getSharedLine(data, categoryId) ??
      getCategoryBudgetData(data, categoryId) ??
      getDefaultDataBasedOnBudgetSystem(data)
    );
  }
  return (!hasFlexBudget(data) && getDefaultCategoryData(data)) || getFlexBudgetData(data);
}
