import { difference } from 'es-toolkit';
import { toSearchKey } from '../../common/rules/names.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { QueryHouseholdTransactionTagsArgs } from '../generated/resolvers.ts';
import { listTags } from '../tags/tags.ts';
import { findSelectedIds } from './selection.ts';

export const loadTagsOfTransaction = defineListLoader(
  ({ db }, transactionIds) =>
    db
      .selectFrom('transactionTag')
      .innerJoin('tag', 'tag.id', 'transactionTag.tagId')
      .selectAll('tag')
      .select('transactionId')
      .where('transactionId', 'in', transactionIds)
      .orderBy('tag.order')
      .execute(),
  (tag) => tag.transactionId,
);

/** The ids of the tags that every one of the transactions carries. */
async function findCommonTagIds({ db }: Scope, transactionIds: string[]) {
  const rows = await db
    .selectFrom('transactionTag')
    .select('tagId')
    .where(isAmong('transactionId', transactionIds))
    .groupBy('tagId')
    .having((eb) => eb.fn.countAll(), '=', transactionIds.length)
    .execute();
  return rows.map(({ tagId }) => tagId);
}

/** The household's tags by name, or only those that a selection has in common. */
export async function findTags(scope: Scope, { bulkParams, search, limit }: QueryHouseholdTransactionTagsArgs) {
  const common = bulkParams && (await findCommonTagIds(scope, await findSelectedIds(scope, bulkParams)));
  const searched = toSearchKey(search ?? '');
  return (await listTags(scope))
    .filter(({ id, name }) => (!common || common.includes(id)) && toSearchKey(name).includes(searched))
    .slice(0, limit ?? undefined);
}

/** Gives the transactions these tags besides those that they have. */
export const addTags = ({ db }: Scope, transactionIds: string[], tagIds: readonly string[]) =>
  inBatches(transactionIds, (ids) =>
    db
      .insertInto('transactionTag')
      .columns(['transactionId', 'tagId'])
      .expression(
        db
          .selectFrom(['transaction', 'tag'])
          .select(['transaction.id', 'tag.id as tagId'])
          .where(isAmong('transaction.id', ids))
          .where(isAmong('tag.id', tagIds)),
      )
      .onConflict((conflict) => conflict.doNothing())
      .execute(),
  );

/** Takes tags off transactions; absent, all that they have. */
export const removeTags = ({ db }: Scope, transactionIds: string[], tagIds?: readonly string[]) =>
  inBatches(transactionIds, (ids) =>
    db
      .deleteFrom('transactionTag')
      .where(isAmong('transactionId', ids))
      .$if(tagIds !== undefined, (query) => query.where(isAmong('tagId', tagIds ?? [])))
      .execute(),
  );

/**
 * Makes these the tags that the transactions have in common; for one transaction, that is all its tags. A tag that
 * only some of them carry was never shown to the person who edits them, so it stays. So does what somebody else has
 * done since a form opened, if the caller tells the tags of then.
 */
export async function setTags(
  scope: Scope,
  transactionIds: string[],
  tagIds: readonly string[],
  previousTagIds?: readonly string[] | null,
) {
  const before = previousTagIds ?? (await findCommonTagIds(scope, transactionIds));
  const added = difference(tagIds, before);
  const known = new Set((await listTags(scope)).map(({ id }) => id));
  if (!added.every((id) => known.has(id))) throw new Refusal('This tag could not be found.');

  await removeTags(scope, transactionIds, difference(before, tagIds));
  await addTags(scope, transactionIds, added);
}
