import { groupBy } from 'es-toolkit';

import { CATEGORY_GROUP_TYPE_ORDER } from '@common/constants/categoryGroups';
import type { CategoryGroupType } from '@common/generated/graphql';

import { sortByOrder, type Ordered } from '@common/lib/ordering';

type Typed = { type: CategoryGroupType };

function categoryGroupTypeComparator(a: Typed, b: Typed): number {
  return CATEGORY_GROUP_TYPE_ORDER.indexOf(a.type) - CATEGORY_GROUP_TYPE_ORDER.indexOf(b.type);
}

/** Income, then expenses, then transfers; each in the household's order. */
export function sortCategoryGroups<Group extends Typed & Ordered>(groups: readonly Group[]): Group[] {
  return sortByOrder(groups).sort(categoryGroupTypeComparator);
}

/** The groups by their type and the categories by their group's id ("" for none), each list in order. */
export function manageCategoriesAdapter<
  Group extends Typed & Ordered,
  Category extends Ordered & { group?: { id: string } | null },
>(data?: {
  categoryGroups?: readonly Group[];
  categories?: readonly Category[];
}): [Partial<Record<CategoryGroupType, Group[]>>, Partial<Record<string, Category[]>>] {
  return [
    groupBy(sortByOrder(data?.categoryGroups ?? []), ({ type }) => type),
    groupBy(sortByOrder(data?.categories ?? []), ({ group }) => group?.id ?? ''),
  ];
}
