/*
 * Checks the sorting of groups and the filing of groups and categories into ordered lists.
 */
import { CategoryGroupType } from '@common/generated/graphql';

import { manageCategoriesAdapter, sortCategoryGroups } from './categoryOrder';

const { INCOME, EXPENSE, TRANSFER } = CategoryGroupType;

const food = { type: EXPENSE, order: 1 };
/**
 * Has the highest order of all and still sorts first, which shows that the type outweighs the
 * order.
 */
const pay = { type: INCOME, order: 5 };
const moves = { type: TRANSFER, order: 2 };
const home = { type: EXPENSE, order: 0 };
const categoryGroups = [food, pay, moves, home];

test('groups sort by their type, then by the household’s order', () => {
  expect(sortCategoryGroups(categoryGroups)).toEqual([pay, home, food, moves]);
});

test('groups are filed by type and categories by group, in order', () => {
  const [second, first] = [1, 0].map((order) => ({ order, group: { id: 'food' } }));
  // Without a group, it is filed under the empty string rather than dropped.
  const stray = { order: 0, group: null };

  expect(manageCategoriesAdapter({ categoryGroups, categories: [second!, stray, first!] })).toEqual([
    { [INCOME]: [pay], [EXPENSE]: [home, food], [TRANSFER]: [moves] },
    { food: [first, second], '': [stray] },
  ]);
  // Screens call this while still loading, so missing data must give two empty records.
  expect(manageCategoriesAdapter()).toEqual([{}, {}]);
});
