/*
 * Checks which sections the two category pickers offer for a search, for recommendations and for
 * budget choices. Sections are compared as short outlines of their names and row ids.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import { COFFEE, SAMPLE_GROUPS } from './categories.fixtures';
import {
  getBudgetCategorySections,
  getTransactionCategorySections,
  type BudgetCategoryChoices,
  type CategorySection,
} from './categorySections';

const outline = (sections: CategorySection[]) =>
  sections.map(({ name, data }) => `${name}: ${data.map(({ id }) => id).join(' ')}`);

// These choices keep the order they are given, so groceries stays ahead of coffee. Any search
// removes the recommendations, even one that matches them.
test.each([
  ['', ['Recommended: coffee', 'Food: groceries coffee', 'Income: paychecks']],
  ['COFF', ['Food: coffee']],
  ['rent', []],
])('a transaction’s choices for the search %j', (search, expected) => {
  const sections = getTransactionCategorySections(SAMPLE_GROUPS, [{ occurrences: 3, category: COFFEE }], search);
  expect(outline(sections)).toEqual(expected);
});

// A collapsed group isn't searched, so Food stays for "rent". A remaining amount of 0 still counts
// as a budget and comes first, whereas null counts as none.
test.each<[string, BudgetCategoryChoices, string[]]>([
  ['', {}, ['Income: paychecks', 'Food: coffee groceries']],
  ['', { filters: { type: CategoryGroupType.EXPENSE, excludeIds: { coffee: true } } }, ['Food: groceries']],
  ['rent', { collapseCategoryGroupIfGroupBudget: true, showFlexOption: true }, ['Food: food', 'Flexible: flexible']],
  ['', { collapseCategoryGroupIfGroupBudget: true, filters: { excludeIds: { food: true } } }, ['Income: paychecks']],
  ['', { remaining: { groceries: 0 } }, ['Income: paychecks', 'Food: groceries coffee']],
  ['', { remaining: { groceries: 0, coffee: null }, filters: { hasBudget: true } }, ['Food: groceries']],
])('the picker’s choices for the search %j and %j', (search, choices, expected) => {
  expect(outline(getBudgetCategorySections(SAMPLE_GROUPS, search, choices))).toEqual(expected);
});
