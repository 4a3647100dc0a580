import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';

/**
 * The columns of a category that somebody chooses, or has chosen at an earlier time. Uncategorized stands for none, so it leaves
 * the choice open.
 */
export async function chooseCategory(scope: Scope, categoryId: string, chosenAt = scope.now().toISOString()) {
  const isNone = categoryId === (await readSystemCategoryIds(scope))('uncategorized');
  return { categoryId, categoryOverriddenAt: isNone ? null : chosenAt };
}
