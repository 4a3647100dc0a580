import { CategoryGroupType } from '@common/generated/graphql';

const { INCOME, EXPENSE, TRANSFER } = CategoryGroupType;

export const CATEGORY_GROUP_TYPE_ORDER: readonly CategoryGroupType[] = [INCOME, EXPENSE, TRANSFER];

/** Pickers list the types in the order of these entries. */
export const CATEGORY_GROUP_TYPE_TO_TITLE: Record<CategoryGroupType, string> = {
  [INCOME]: 'Income',
  [EXPENSE]: 'Expenses',
  [TRANSFER]: 'Transfers',
};

/** The value is a group's `groupLevelBudgetingEnabled`. */
export const CATEGORY_GROUP_BUDGET_TYPE_OPTIONS = [
  { label: 'By group', value: true },
  { label: 'By category', value: false },
];

/** The same, for pickers whose values are texts. */
export const CATEGORY_GROUP_BUDGET_TYPE_MOBILE_OPTIONS = CATEGORY_GROUP_BUDGET_TYPE_OPTIONS.map(({ label, value }) => ({
  label,
  value: value ? 'enabled' : 'disabled',
}));
