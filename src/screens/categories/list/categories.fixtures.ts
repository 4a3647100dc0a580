/*
 * Sample groups and categories for testing the category list. Groups and categories stand in two
 * separate lists, and each category points to its group, which is how the list's rows are put
 * together.
 */
import { CategoryGroupType } from '@common/generated/graphql';

const { EXPENSE, INCOME } = CategoryGroupType;

/**
 * Holds its categories by id alone; their names and states are in the list of categories.
 */
const group = (id: string, name: string, order: number, type: CategoryGroupType, categoryIds: string[]) => ({
  id,
  name,
  order,
  type,
  groupLevelBudgetingEnabled: false,
  rolloverPeriod: null,
  categories: categoryIds.map((categoryId) => ({ id: categoryId })),
});

/**
 * An enabled, unprotected system category by default. The samples that differ override single
 * fields after spreading it.
 */
const category = (
  id: string,
  name: string,
  icon: string,
  order: number,
  inGroup: { id: string; type: CategoryGroupType },
) => ({
  id,
  name,
  icon,
  order,
  isSystemCategory: true,
  isProtected: false,
  isDisabled: false,
  excludeFromBudget: false,
  budgetVariability: null,
  rolloverPeriod: null,
  group: inGroup,
});

/**
 * Comes before Food by its order of 1, although the sample lists Food first, so a missing sort
 * shows up in the tests.
 */
const HOME = group('home', 'Home', 1, EXPENSE, ['rent', 'garden']);
const FOOD = group('food', 'Food', 2, EXPENSE, ['groceries']);
const WORK = group('work', 'Work', 1, INCOME, ['paychecks', 'interest']);

/** Two groups of expenses and one of income. The last category of Food is disabled. */
export const SAMPLE_CATEGORIES = {
  categoryGroups: [FOOD, HOME, WORK],
  categories: [
    category('rent', 'Rent', '🔑', 0, HOME),
    { ...category('garden', 'Garden', '🌻', 1, HOME), isSystemCategory: false },
    category('groceries', 'Groceries', '🍏', 0, FOOD),
    { ...category('coffee', 'Coffee', '☕', 1, FOOD), isDisabled: true },
    category('paychecks', 'Paychecks', '💵', 0, WORK),
    category('interest', 'Interest', '💸', 1, WORK),
  ],
};
