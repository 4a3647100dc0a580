import { readSystemCategoryIds } from '../categories/categories.ts';
import type { References } from '../frame/feature.ts';
import { selectListed } from './filters.ts';
import { readIds } from './selection.ts';
import { changeTransactions } from './writes.ts';

/** How transactions deal with the end of their category. */
export const categoryReferences: References = {
  async count(scope, id) {
    const row = await selectListed(scope)
      .select(({ fn }) => fn.countAll<number>().as('count'))
      .where('categoryId', '=', id)
      .executeTakeFirstOrThrow();
    return row.count;
  },
  async move(scope, id, successorId) {
    // Those that no list shows go as well: originals of splits, and what a deleted account may bring back.
    const ids = await readIds(scope.db.selectFrom('transaction').where('categoryId', '=', id));
    const uncategorizedId = (await readSystemCategoryIds(scope))('uncategorized');
    const categoryId = successorId ?? uncategorizedId;
    // Whoever chose the category that goes counts as having chosen its successor.
    const choice = { categoryOverriddenAt: undefined, categorizedBy: undefined, categoryRuleId: undefined };
    await changeTransactions(scope, ids, { categoryId, ...(categoryId !== uncategorizedId && choice) });
  },
};
