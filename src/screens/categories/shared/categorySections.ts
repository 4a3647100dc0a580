import { partition } from 'es-toolkit';
import type { CategoryGroupType } from '@common/generated/graphql';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { sortByOrder } from '@common/lib/ordering';
import { includesIgnoreCase } from '@common/lib/strings';
import { sortCategoryGroups } from './categoryOrder';

export type CategoryRow = {
  id: string;
  name: string;
  icon?: string;
  occurrences?: number;
  /** What is left of its budget. */
  remaining?: Maybe<number>;
};
export type CategorySection = { key: string; name: string; data: CategoryRow[] };

type Group = { id: string; name: string; categories: readonly CategoryRow[] };
export type Recommendation = { occurrences: number; category: CategoryRow };

const WHOLE_GROUP = 'All categories';
const FLEXIBLE = 'flexible';

const matching = (categories: readonly CategoryRow[], search: string) =>
  categories.filter(({ name }) => includesIgnoreCase(name, search.trim()));

const hasRows = ({ data }: CategorySection) => data.length > 0;

/** A transaction's choices: what is recommended for it, unless the person searches, then the groups. */
export function getTransactionCategorySections(
  groups: readonly Group[],
  recommendations: readonly Recommendation[],
  search: string,
): CategorySection[] {
  const recommended = search ? [] : recommendations.map(({ category, occurrences }) => ({ ...category, occurrences }));
  return [
    { key: 'recommended', name: 'Recommended', data: recommended },
    ...groups.map(({ id, name, categories }) => ({ key: id, name, data: matching(categories, search) })),
  ].filter(hasRows);
}

export type BudgetCategoryChoices = {
  filters?: {
    type?: CategoryGroupType;
    /** Leaves out categories that have nothing in `remaining`. */
    hasBudget?: boolean;
    /** Categories, or collapsed groups, to leave out. */
    excludeIds?: Partial<Record<string, boolean>>;
  };
  /** What is left of the budgets of one month, by the id of a category or a group, or "flexible". */
  remaining?: Partial<Record<string, Maybe<number>>>;
  /** Offers a group that is budgeted as a whole as one row, which stands for the group's id. */
  collapseCategoryGroupIfGroupBudget?: boolean;
  /** Offers the flexible bucket last, under the id "flexible". */
  showFlexOption?: boolean;
};

type BudgetGroup = Omit<Group, 'categories'> & {
  order: number;
  type: CategoryGroupType;
  groupLevelBudgetingEnabled: boolean;
  categories: readonly (CategoryRow & { order: number })[];
};

export function getBudgetCategorySections(
  groups: readonly BudgetGroup[],
  search: string,
  { filters, remaining, collapseCategoryGroupIfGroupBudget, showFlexOption }: BudgetCategoryChoices,
): CategorySection[] {
  const getWholeGroup = (id: string) => ({ id, name: WHOLE_GROUP, remaining: remaining?.[id] });

  function getRows(group: BudgetGroup): CategoryRow[] {
    if (collapseCategoryGroupIfGroupBudget && group.groupLevelBudgetingEnabled) return [getWholeGroup(group.id)];
    const rows = matching(sortByOrder(group.categories), search).map((category) => ({
      ...category,
      remaining: remaining?.[category.id],
    }));
    const [budgeted, others] = partition(rows, (row) => isNotNil(row.remaining));
    return filters?.hasBudget ? budgeted : [...budgeted, ...others];
  }

  const sections = sortCategoryGroups(groups)
    .filter(({ type }) => !filters?.type || type === filters.type)
    .map((group) => ({
      key: group.id,
      name: group.name,
      data: getRows(group).filter(({ id }) => !filters?.excludeIds?.[id]),
    }))
    .filter(hasRows);

  if (!showFlexOption) return sections;
  return [...sections, { key: FLEXIBLE, name: 'Flexible', data: [getWholeGroup(FLEXIBLE)] }];
}
