import type { Updateable } from 'kysely';
import { deleteInBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';

export type FileImport = Row<'fileImport'>;

export const findImport = ({ db }: Scope, id: string | null | undefined) =>
  db
    .selectFrom('fileImport')
    .selectAll()
    .where('id', '=', id ?? '')
    .executeTakeFirst();

export const requireImport = async (scope: Scope, id: string | null | undefined) =>
  found(await findImport(scope, id), 'file');

export const changeImport = ({ db }: Scope, id: string, changes: Updateable<Tables['fileImport']>) =>
  db.updateTable('fileImport').set(changes).where('id', '=', id).execute();

/** Whether a file is just coming in or going, so that nobody can say which transactions the household has. */
export const isAnyUnderWay = async ({ db }: Scope) =>
  !!(await db
    .selectFrom('fileImport')
    .select('id')
    .where('status', 'in', ['checking', 'importing', 'undoing'])
    .limit(1)
    .executeTakeFirst());

/** Whether another file is coming in or going. One that is approved may still be looking for what is new. */
export async function isOtherUnderWay({ db }: Scope, id: string) {
  const others = await db
    .selectFrom('fileImport')
    .select(['status', 'choices'])
    .where('status', 'in', ['checking', 'importing', 'undoing'])
    .where('id', '!=', id)
    .execute();
  return others.some(({ status, choices }) => status !== 'checking' || choices.isApproved);
}

/** Lists the files that were imported, the latest first, without those that somebody only looked at. */
export const listImports = ({ db }: Scope) =>
  db
    .selectFrom('fileImport')
    .selectAll()
    .where('status', 'in', ['importing', 'imported', 'undoing', 'failed'])
    .orderBy('createdAt', 'desc')
    .execute();

/**
 * Marks the rows of a file as known, since their transactions came in another way as well: these stay when the file is
 * taken back. Name the file where that is known, or all rows are looked through.
 */
export const noteToldByOthers = ({ db }: Scope, transactionIds: readonly string[], importId?: string) =>
  db
    .updateTable('fileImportRow')
    .set((eb) => ({ knownId: eb.ref('transactionId') }))
    .$if(importId !== undefined, (query) => query.where('importId', '=', importId ?? ''))
    .where(isAmong('transactionId', transactionIds))
    .execute();

/** Deletes what a file said, and none of the transactions that it has brought. */
export async function forgetRows({ db }: Scope, id: string) {
  const rows = db.selectFrom('fileImportRow').select('line').where('importId', '=', id);
  await deleteInBatches((max) =>
    db
      .deleteFrom('fileImportRow')
      .where('importId', '=', id)
      .where('line', 'in', rows.limit(max))
      .executeTakeFirstOrThrow(),
  );
}

export async function forgetImport(scope: Scope, id: string) {
  await forgetRows(scope, id);
  await scope.db.deleteFrom('fileImport').where('id', '=', id).execute();
}
