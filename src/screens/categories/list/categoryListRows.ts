import { manageCategoriesAdapter, sortCategoryGroups } from '../shared/categoryOrder';
import type { Category, CategoryGroup } from '../shared/useCategories';
import type { CategoryGroupType } from '@common/generated/graphql';
import { includesIgnoreCase } from '@common/lib/strings';

export type CategoryListRow =
  { group: CategoryGroup; category?: undefined } | { category: Category; group?: undefined };

export const getRowId = ({ group, category }: CategoryListRow) => (group ?? category).id;

interface Data {
  categoryGroups: readonly CategoryGroup[];
  categories: readonly Category[];
}

/** The groups of one type, each followed by its categories. A search looks through all types. */
export function getCategoryListRows(data: Data, type: CategoryGroupType, search: string): CategoryListRow[] {
  const text = search.trim();
  const isFound = ({ name }: { name: string }) => includesIgnoreCase(name, text);
  const [groupsByType, categoriesByGroup] = manageCategoriesAdapter(data);
  const groups = text ? sortCategoryGroups(data.categoryGroups) : (groupsByType[type] ?? []);

  return groups.flatMap((group) => {
    const categories = (categoriesByGroup[group.id] ?? []).filter(isFound);
    const isShown = categories.length > 0 || isFound(group);
    return isShown ? [{ group }, ...categories.map((category) => ({ category }))] : [];
  });
}

export interface CategoryMove {
  id: string;
  categoryGroupId: string;
  /** From 0, within the group. */
  order: number;
  /** The group's categories in their new order. */
  categoryIds: string[];
}

/** Where a category has come to lie, given the rows after its drop; nothing above the first group. */
export function getCategoryMove(rows: readonly CategoryListRow[], position: number): CategoryMove | undefined {
  const id = rows[position]?.category?.id;
  const start = rows.findLastIndex(({ group }, index) => group && index < position);
  const group = rows[start]?.group;
  if (!id || !group) return undefined;

  const end = rows.findIndex(({ group: next }, index) => next && index > start);
  const categoryIds = rows.slice(start + 1, end < 0 ? undefined : end).map(getRowId);
  return { id, categoryGroupId: group.id, order: categoryIds.indexOf(id), categoryIds };
}

/**
 * The moves that turn the current order into the new one when they are made one after another. Only groups that were
 * dragged move; the others keep their order among themselves. Positions count from 1.
 */
export function getCategoryGroupMoves(
  currentIds: readonly string[],
  newIds: readonly string[],
  draggedIds: ReadonlySet<string>,
): { id: string; order: number }[] {
  let ids = [...currentIds];
  return newIds.flatMap((id, index) => {
    if (!draggedIds.has(id)) return [];
    const others = ids.filter((other) => other !== id);
    const position = index === 0 ? 0 : others.indexOf(newIds[index - 1]!) + 1;
    const isInPlace = ids[position] === id;
    ids = [...others.slice(0, position), id, ...others.slice(position)];
    return isInPlace ? [] : { id, order: position + 1 };
  });
}
