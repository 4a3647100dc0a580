/**
 * Explains the choice between budgeting each category and budgeting the whole group.
 */
export const GROUP_BUDGET = {
  BUDGET_BY_CATEGORY: 'Budget by individual categories within this group.',
  BUDGET_BY_GROUP: 'Budget with a single number for all categories within this group.',
};
