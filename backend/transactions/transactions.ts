import type { Scope } from '../frame/context.ts';
import { defineListLoader, defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { TransactionFilterInput, TransactionListResultsArgs } from '../generated/resolvers.ts';
import { ABS_CENTS, selectExisting, selectMatching } from './filters.ts';

export type Transaction = Row<'transaction'>;

type Filters = TransactionFilterInput | null | undefined;

const DEFAULT_PAGE_SIZE = 100;

export const loadTransaction = defineRowLoader((scope, ids) =>
  selectExisting(scope).selectAll().where('id', 'in', ids).execute(),
);

export const requireTransaction = async (scope: Scope, id: string) =>
  found(await loadTransaction(scope, id), 'transaction');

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
export function listTransactions(
  scope: Scope,
  filters: Filters,
  { orderBy, limit, offset }: TransactionListResultsArgs,
) {
  const direction = orderBy === 'inverse_date' || orderBy === 'inverse_amount' ? 'asc' : 'desc';
  return selectMatching(scope, filters)
    .selectAll()
    .$if(orderBy === 'amount' || orderBy === 'inverse_amount', (query) => query.orderBy(ABS_CENTS, direction))
    .orderBy('date', direction)
    .orderBy('id', direction)
    .limit(Math.max(0, limit ?? DEFAULT_PAGE_SIZE))
    .offset(offset ?? 0)
    .execute();
}
