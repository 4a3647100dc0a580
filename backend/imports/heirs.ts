import { uniqBy } from 'es-toolkit';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { changeImport, noteToldByOthers, requireImport } from './imports.ts';
import { isAmongLines, selectNew } from './steps.ts';

/**
 * Hands the transactions of a file that is taken back to another one that has them too, as if that had brought them.
 */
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
      await noteToldByOthers(scope, ids, importId);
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
