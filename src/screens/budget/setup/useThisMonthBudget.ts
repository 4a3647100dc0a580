import { DateTime } from 'luxon';
import { useState } from 'react';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { CategoryGroupType } from '@common/generated/graphql';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { useBudgetData } from '../useBudgetData';

const counts = ({ excludeFromBudget }: { excludeFromBudget?: boolean }) => !excludeFromBudget;

/** Without the categories that the budget leaves out, for which no amount can be planned. */
const getCountingGroups = (groups: readonly DisplayBudgetGroup[]) =>
  groups
    .map((group) => ({
      ...group,
      budgetedCategories: group.budgetedCategories.filter(counts),
      unbudgetedCategories: group.unbudgetedCategories.filter(counts),
    }))
    .filter(
      ({ groupLevelBudgetingEnabled, budgetedCategories, unbudgetedCategories }) =>
        groupLevelBudgetingEnabled || budgetedCategories.length + unbudgetedCategories.length > 0,
    );

/**
 * The budget that the walkthrough sets up, by category group or, with `isByBucket`, by the flexible budget's buckets.
 * The month stays the one in which the step was opened.
 */
export function useThisMonthBudget({ isByBucket = false } = {}) {
  const [thisMonth] = useState(() => DateTime.now().startOf('month'));
  const budget = useBudgetData(thisMonth, { forceGroupByVariability: isByBucket });
  const { budgetListData, refetch } = budget;
  useReloadOn(['budget', 'categories'], refetch);

  const getGroups = (type: CategoryGroupType) =>
    budgetListData &&
    getCountingGroups(budgetListData.displayTypes.find((each) => each.type === type)?.displayGroups ?? []);

  /** All that is planned for a type, in whole dollars. */
  const getPlanned = (type: CategoryGroupType) =>
    budget.budgetSummaryData.find((section) => section.type === type)?.budgeted ?? 0;

  return { ...budget, thisMonth, getGroups, getPlanned };
}
