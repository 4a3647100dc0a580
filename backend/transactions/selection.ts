import { sql, type SelectQueryBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import type { BulkTransactionDataParams } from '../generated/resolvers.ts';
import { selectListed, selectMatching } from './filters.ts';

export type Selection = BulkTransactionDataParams;

/**
 * Selects the transactions that somebody has ticked in a list: every match less the excluded ones, or just the listed
 * ones.
 */
export function selectSelected(scope: Scope, selection: Selection) {
  return selection.isAllSelected
    ? selectMatching(scope, selection.filters).where((eb) =>
        eb.not(isAmong('id', selection.excludedTransactionIds ?? [])),
      )
    : selectListed(scope).where(isAmong('id', selection.selectedTransactionIds ?? []));
}

/** The ids of what may be a whole history, as one text: 100,000 rows of their own would take some 60 MB. */
export async function readIds(transactions: SelectQueryBuilder<Tables, 'transaction', unknown>) {
  const { ids } = await transactions.select(sql<string>`json_group_array(id)`.as('ids')).executeTakeFirstOrThrow();
  return JSON.parse(ids) as string[];
}

export const findSelectedIds = (scope: Scope, selection: Selection) => readIds(selectSelected(scope, selection));

export const listSelectedAccounts = (scope: Scope, selection: Selection) =>
  scope.db
    .selectFrom('account')
    .selectAll()
    .where('id', 'in', selectSelected(scope, selection).select('accountId'))
    .orderBy('order')
    .execute();
