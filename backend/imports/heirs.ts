import { uniqBy } from 'es-toolkit';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { changeImport, requireImport, type FileImport } from './imports.ts';
import { isAmongLines, selectNew } from './steps.ts';

type Kind = 'merchant' | 'account' | 'category' | 'tag';

/** A file that came in and has a transaction with this record, other than the one that made it. */
export async function findHeir({ db }: Scope, importId: string, kind: Kind, id: string) {
  const tagged = db.selectFrom('transactionTag').select('transactionId').where('tagId', '=', id);
  const heir = await db
    .selectFrom('transaction')
    .innerJoin('fileImport', 'fileImport.id', 'transaction.arrivalId')
    .select('fileImport.id')
    .where('fileImport.status', '=', 'imported')
    .where('fileImport.id', '!=', importId)
    .where((eb) => (kind === 'tag' ? eb('transaction.id', 'in', tagged) : eb(`transaction.${kind}Id`, '=', id)))
    .limit(1)
    .executeTakeFirst();
  return heir?.id;
}

/**
 * Notes the accounts, categories and tags that a file has made with another one that uses them, so that they go when that is
 * taken back too. A group goes with its categories.
 */
export async function handOnMade(scope: Scope, { id: importId, choices: { madeIds, madeNames } }: FileImport) {
  const groupOf = async (id: string) =>
    (await scope.db.selectFrom('category').select('groupId').where('id', '=', id).executeTakeFirst())?.groupId;

  async function handOn(kind: Kind, id: string) {
    const heirId = await findHeir(scope, importId, kind, id);
    if (!heirId) return;
    const { choices } = await scope.db
      .selectFrom('fileImport')
      .select('choices')
      .where('id', '=', heirId)
      .executeTakeFirstOrThrow();
    if (kind === 'account') choices.madeIds.push(id);
    if (kind === 'tag') choices.madeNames.tags.push(id);
    if (kind === 'category') {
      const groupId = await groupOf(id);
      choices.madeNames.categories.push(id);
      if (groupId && madeNames.groups.includes(groupId)) choices.madeNames.groups.push(groupId);
    }
    await changeImport(scope, heirId, { choices: JSON.stringify(choices) });
  }
  for (const id of madeIds) await handOn('account', id);
  for (const id of madeNames.categories) await handOn('category', id);
  for (const id of madeNames.tags) await handOn('tag', id);
}

/** Leaves the transactions that another file tells as well to that one, as if it had brought them. */
export async function handOnRows(scope: Scope, importId: string) {
  const { db } = scope;
  const own = await selectNew(scope, importId).select('transactionId').execute();
  const ownIds = own.map(({ transactionId }) => transactionId);
  const told = await db
    .selectFrom('fileImportRow')
    .innerJoin('fileImport', 'fileImport.id', 'importId')
    .select((eb) => ['importId', 'line', eb.ref('knownId').$notNull().as('id')])
    .where('fileImport.status', '=', 'imported')
    .where('importId', '!=', importId)
    .where(isAmong('knownId', ownIds))
    .orderBy('fileImport.createdAt')
    .execute();
  for (const [heirId, rows] of Map.groupBy(
    uniqBy(told, ({ id }) => id),
    (row) => row.importId,
  )) {
    await inBatches(rows, async (batch) => {
      const ids = batch.map(({ id }) => id);
      await db
        .updateTable('transaction')
        .set({ arrivalId: heirId })
        .where(({ or }) => or([isAmong('id', ids), isAmong('parentId', ids)]))
        .execute();
      await db.updateTable('keptMove').set({ arrivalId: heirId }).where(isAmong('transactionId', ids)).execute();
      await db
        .updateTable('fileImportRow')
        .set((eb) => ({ knownId: eb.ref('transactionId') }))
        .where('importId', '=', importId)
        .where(isAmong('transactionId', ids))
        .execute();
      await db
        .updateTable('fileImportRow')
        .set((eb) => ({ transactionId: eb.ref('knownId').$notNull(), knownId: null, entry: null }))
        .where('importId', '=', heirId)
        .where(isAmongLines(batch.map(({ line }) => line)))
        .execute();
    });
    const { doneCount, knownCount } = await requireImport(scope, heirId);
    await changeImport(scope, heirId, {
      doneCount: doneCount + rows.length,
      knownCount: knownCount - rows.length,
    });
  }
}
