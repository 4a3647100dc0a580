import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { hasArrived } from './filters.ts';

/**
 * The columns of a category that somebody chooses, or has chosen at an earlier time. Uncategorized stands for none, so it leaves
 * the choice open.
 */
export async function chooseCategory(scope: Scope, categoryId: string, chosenAt = scope.now().toISOString()) {
  const isNone = categoryId === (await readSystemCategoryIds(scope))('uncategorized');
  return { categoryId, categoryOverriddenAt: isNone ? null : chosenAt };
}

interface Wanted {
  /** Only what was paid to the merchant, or by it. */
  isPaidIn?: boolean;
  /** Only what came to this. */
  cents?: number;
}

/**
 * The category that the household last chose for a merchant, or else what came along with its transactions. That money was only
 * moved, or nobody knew what for, says nothing of the next time.
 */
export async function readUsualCategory({ db }: Scope, merchantId: string, { isPaidIn, cents }: Wanted = {}) {
  const last = await db
    .selectFrom('transaction')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .select(['categoryId', 'categoryOverriddenAt'])
    .where('merchantId', '=', merchantId)
    .where(hasArrived)
    .where('systemCategory', 'is not', 'uncategorized')
    .where(({ and, eb, or }) =>
      or([
        eb('categoryOverriddenAt', 'is not', null),
        and([
          // A file's rows were sorted by what came before them, so they tell no more than that.
          eb('arrivalId', '=', ''),
          eb('systemCategory', 'is not', 'other_income'),
          eb('categoryGroup.type', '!=', 'transfer'),
        ]),
      ]),
    )
    .$if(isPaidIn !== undefined, (query) => query.where('cents', isPaidIn ? '>' : '<=', 0))
    .$if(cents !== undefined, (query) => query.where('cents', '=', cents ?? 0))
    .orderBy('categoryOverriddenAt', 'desc')
    .orderBy('date', 'desc')
    .limit(1)
    .executeTakeFirst();
  return last && { categoryId: last.categoryId, isChosen: last.categoryOverriddenAt !== null };
}
