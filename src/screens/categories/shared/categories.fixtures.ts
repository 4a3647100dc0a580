/*
 * Sample groups that carry their categories in full, for testing the sections of the category
 * pickers.
 */
import { CategoryGroupType } from '@common/generated/graphql';

/**
 * Food lists this first, but its order of 1 puts it behind COFFEE once a picker sorts.
 */
export const GROCERIES = { id: 'groceries', name: 'Groceries', icon: '🍏', order: 1 };
export const COFFEE = { id: 'coffee', name: 'Coffee Shops', icon: '☕', order: 0 };
const PAYCHECKS = { id: 'paychecks', name: 'Paychecks', icon: '💵', order: 0 };

/** Neither the groups nor their categories are in order. */
export const SAMPLE_GROUPS = [
  {
    id: 'food',
    name: 'Food',
    order: 0,
    type: CategoryGroupType.EXPENSE,
    groupLevelBudgetingEnabled: true,
    categories: [GROCERIES, COFFEE],
  },
  {
    id: 'income',
    name: 'Income',
    order: 5,
    type: CategoryGroupType.INCOME,
    groupLevelBudgetingEnabled: false,
    categories: [PAYCHECKS],
  },
];
