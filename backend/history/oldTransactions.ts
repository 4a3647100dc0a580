import { expressionBuilder } from 'kysely';
import { forgetPast } from '../budget/former.ts';
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Tables } from '../frame/tables.ts';
import type { DeleteTransactionsInput, QueryPreviewDeleteTransactionsArgs } from '../generated/resolvers.ts';
import { isSynced, isUploaded, selectExisting } from '../transactions/filters.ts';
import { readIds } from '../transactions/selection.ts';
import { removeTransactions } from '../transactions/writes.ts';

type Kinds = Pick<QueryPreviewDeleteTransactionsArgs, 'includeManual' | 'includeSynced' | 'includeUploaded'>;

const eb = expressionBuilder<Tables, 'transaction'>();

/** Entered by hand, brought by a connection, or read from a file. */
const isOfKind = ({ includeManual, includeSynced, includeUploaded }: Kinds) =>
  eb.or([
    ...(includeManual ? [eb.and([eb('isManual', '=', true), eb.not(isUploaded)])] : []),
    ...(includeSynced ? [isSynced] : []),
    ...(includeUploaded ? [isUploaded] : []),
  ]);

/** Those of the chosen kinds. A split is its original, and counts once. */
const selectOriginals = (scope: Scope, kinds: Kinds) =>
  selectExisting(scope).where('parentId', 'is', null).where(isOfKind(kinds));

/** A part may have a later date than its original. Such a split stays, or something would go that isn't old. */
const hasLatePart = (beforeDate: string) =>
  eb.and([
    eb.ref('hasSplits'),
    eb.exists(
      eb
        .selectFrom('transaction as part')
        .select('part.id')
        .whereRef('part.parentId', '=', 'transaction.id')
        .where('part.date', '>=', beforeDate),
    ),
  ]);

const selectOld = (scope: Scope, { beforeDate, ...kinds }: Kinds & { beforeDate: string }) =>
  selectOriginals(scope, kinds)
    .where('date', '<', beforeDate)
    .where(eb.not(hasLatePart(beforeDate)));

export async function findOldestDay(scope: Scope, kinds: Kinds) {
  const oldest = await selectOriginals(scope, kinds).select('date').orderBy('date').limit(1).executeTakeFirst();
  return oldest?.date ?? null;
}

export async function countOldTransactions(scope: Scope, selection: QueryPreviewDeleteTransactionsArgs) {
  const { count } = await selectOld(scope, selection)
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  return count;
}

/** Deletes what the preview counted, or nothing if that has changed. */
export async function deleteOldTransactions(
  scope: Scope,
  { expectedAffectedTransactionsCount, ...selection }: DeleteTransactionsInput,
) {
  const ids = await readIds(selectOld(scope, selection));
  requireCount(ids.length, expectedAffectedTransactionsCount, 'transactions');
  await removeTransactions(scope, ids, 'historyDeletion');
  await forgetPast(scope);
}

export function requireCount(count: number, expected: number, what: string) {
  if (count === expected) return;
  throw new Refusal(`Your ${what} have changed in the meantime, so nothing was deleted. Please check the date again.`);
}
