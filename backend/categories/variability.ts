import { expressionBuilder, sql, type Expression } from 'kysely';
import type { Tables } from '../frame/tables.ts';
import type { BudgetVariability } from '../generated/resolvers.ts';

const { ref } = expressionBuilder<Tables, 'category' | 'categoryGroup'>();

/** What nobody has set is flexible; income and transfers have none. */
const effective = (chosen: Expression<unknown>) => sql<BudgetVariability | null>`iif(
  ${ref('categoryGroup.type')} = 'expense', ifnull(${chosen}, 'flexible'), null
)`;

/**
 * Whether a category's spending is fixed, flexible or non-monthly: its group says so where that is budgeted as a whole.
 * For queries that join category and categoryGroup; every category that categories.ts reads has it as `variability`.
 */
export const VARIABILITY = effective(sql`iif(
  ${ref('categoryGroup.groupLevelBudgetingEnabled')},
  ${ref('categoryGroup.budgetVariability')},
  ${ref('category.budgetVariability')}
)`);

/** The same for a group as a whole. */
export const GROUP_VARIABILITY = effective(ref('categoryGroup.budgetVariability'));
