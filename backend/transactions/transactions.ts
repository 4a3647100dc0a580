import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { toPage } from '../frame/input.ts';
import { defineListLoader, defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { TransactionFilterInput, TransactionListResultsArgs } from '../generated/resolvers.ts';
import { readTotal } from './counts.ts';
import { ABS_CENTS, selectExisting, selectMatching, selectSearchTotals } from './filters.ts';

export type Transaction = Row<'transaction'>;

type Filters = TransactionFilterInput | null | undefined;

const DEFAULT_PAGE_SIZE = 100;
/** How many matches of a search are looked up one by one. More are found quicker in the list's order. */
const MAX_SCARCE = 500;

export const loadTransaction = defineRowLoader((scope, ids) =>
  selectExisting(scope).selectAll().where('id', 'in', ids).execute(),
);

export const requireTransaction = async (scope: Scope, id: string) =>
  found(await loadTransaction(scope, id), 'transaction');

export const reviewStatusOf = ({ needsReview, reviewedAt }: Transaction) =>
  needsReview ? 'needs_review' : reviewedAt && 'reviewed';

/** The parts of a split, the last one first: the split form shows them in reverse. */
export const loadParts = defineListLoader(
  ({ db }, parentIds) =>
    db
      .selectFrom('transaction')
      .selectAll()
      .where('parentId', 'in', parentIds)
      .orderBy('splitPosition', 'desc')
      .execute(),
  (part) => part.parentId,
);

/** One page of the matches. Amounts are ordered by their size, and the id breaks ties so that pages never overlap. */
export async function listTransactions(
  scope: Scope,
  filters: Filters,
  { orderBy, ...wanted }: TransactionListResultsArgs,
) {
  const { start, size: pageSize } = toPage(wanted, DEFAULT_PAGE_SIZE);
  const direction = orderBy === 'inverse_date' || orderBy === 'inverse_amount' ? 'asc' : 'desc';
  const totals = filters?.search ? selectSearchTotals(scope, filters) : undefined;
  const count = filters?.search ? (await readTotal(scope, filters)).count : Infinity;
  const isScarce = totals && count < Math.min(start + pageSize, MAX_SCARCE);
  // Looking for more than there are would lead SQLite through the whole list.
  const size = Math.max(0, Math.min(pageSize, count - start));

  let matching = selectMatching(scope, filters).selectAll();
  // In the list's own order, SQLite would read all of a household's transactions to find a few.
  if (isScarce) matching = matching.where('merchantId', 'in', totals.select('merchantId'));
  return matching
    .$if(orderBy === 'amount' || orderBy === 'inverse_amount', (query) => query.orderBy(ABS_CENTS, direction))
    .orderBy(isScarce ? sql`+date` : 'date', direction)
    .orderBy('id', direction)
    .limit(size)
    .offset(start)
    .execute();
}
