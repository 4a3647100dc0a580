import { DEFAULT_BUDGET_VARIABILITY_IF_UNSET } from '../../constants/budget';
import { CategoryGroupType, type BudgetVariability } from '../../generated/graphql';
import type { Maybe } from '../guards';

type Budgeted = { budgetVariability?: Maybe<BudgetVariability> };

/** The bucket in which a group, or one of its categories, counts: the group's when it is budgeted as a whole. */
export function getVariability(
  group: Budgeted & { type: CategoryGroupType; groupLevelBudgetingEnabled: boolean },
  category: Budgeted = group,
) {
  if (group.type !== CategoryGroupType.EXPENSE) return undefined;
  const { budgetVariability } = group.groupLevelBudgetingEnabled ? group : category;
  return budgetVariability ?? DEFAULT_BUDGET_VARIABILITY_IF_UNSET;
}
