import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { hasArrived } from './filters.ts';

/**
 * The columns of a category that somebody chooses, or has chosen at an earlier time. Uncategorized stands for none, so it leaves
 * the choice open.
 */
export async function chooseCategory(scope: Scope, categoryId: string, chosenAt = scope.now().toISOString()) {
  const isNone = categoryId === (await readSystemCategoryIds(scope))('uncategorized');
  return { categoryId, categoryOverriddenAt: isNone ? null : chosenAt };
}

/**
 * Selects the transactions by whose categories the next ones can be sorted. A transfer, or income of which nobody knew what it was for,
 * says nothing of the next time, unless somebody chose that category.
 */
const selectTelling = ({ db }: Scope) =>
  db
    .selectFrom('transaction')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .select(['transaction.id', 'categoryId', 'categoryOverriddenAt'])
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
    );

/** The category of a transaction, and whether somebody chose it. */
export interface Sorting {
  categoryId: string;
  isChosen: boolean;
}

const toSorting = (row: Pick<Row<'transaction'>, 'categoryId' | 'categoryOverriddenAt'>): Sorting => ({
  categoryId: row.categoryId,
  isChosen: row.categoryOverriddenAt !== null,
});

/** Reads the categories of these transactions, by their ids, as far as the next ones can be sorted by them. */
export async function readTellingSortings(scope: Scope, ids: readonly string[]) {
  const rows = await selectTelling(scope)
    .where(isAmong('transaction.id', ids))
    // The parts of a split have the categories.
    .where('hasSplits', '=', false)
    .execute();
  return new Map(rows.map((row) => [row.id, toSorting(row)]));
}

interface Wanted {
  /** Only what the merchant paid, or with false what it was paid. */
  isPaidIn?: boolean;
  /** Only payments of this amount. */
  cents?: number;
}

/** The category that the household last chose for a merchant, or else what came along with its transactions. */
export async function readUsualCategory(scope: Scope, merchantId: string, { isPaidIn, cents }: Wanted = {}) {
  const last = await selectTelling(scope)
    .where('merchantId', '=', merchantId)
    .$if(isPaidIn !== undefined, (query) => query.where('cents', isPaidIn ? '>' : '<=', 0))
    .$if(cents !== undefined, (query) => query.where('cents', '=', cents ?? 0))
    .orderBy('categoryOverriddenAt', 'desc')
    .orderBy('date', 'desc')
    .limit(1)
    .executeTakeFirst();
  return last && toSorting(last);
}
