import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { canBeDeleted, deleteMerchant } from '../merchants/editing.ts';
import { findHeir } from './heirs.ts';
import type { FileImport } from './imports.ts';

/** Every feature is asked about each, while the household's other writes wait. */
const MERCHANTS_PER_STEP = 10;

const selectNamed = ({ db }: Scope) => db.selectFrom('transactionTotal').select('transactionTotal.merchantId');

/** Those that have no transactions but a file's. */
const selectOwn = (scope: Scope, importId: string) =>
  scope.db
    .selectFrom('merchant')
    .select('merchant.id')
    .where(({ not, exists }) =>
      not(
        exists(
          selectNamed(scope).whereRef('merchantId', '=', sql.ref('merchant.id')).where('arrivalId', '!=', importId),
        ),
      ),
    );

const selectNoted = ({ db }: Scope, importId: string) =>
  db.selectFrom('fileImportMerchant').select('merchantId').where('importId', '=', importId);

/** Notes those of these merchants that came with a file. Its rows may have others by the time when it is taken back. */
export const noteMerchants = (scope: Scope, { id, createdAt }: FileImport, merchantIds: readonly string[]) =>
  scope.db
    .insertInto('fileImportMerchant')
    .columns(['importId', 'merchantId'])
    .expression(
      selectOwn(scope, id)
        .clearSelect()
        .select((eb) => [eb.val(id).as('importId'), 'merchant.id'])
        .where(isAmong('merchant.id', merchantIds))
        .where('createdAt', '>=', createdAt),
    )
    .onConflict((conflict) => conflict.doNothing())
    .execute();

/** Notes those as well that people have given to a file's rows. */
export async function noteGivenMerchants(scope: Scope, file: FileImport) {
  const given = await selectNamed(scope).where('arrivalId', '=', file.id).distinct().execute();
  await noteMerchants(
    scope,
    file,
    given.map(({ merchantId }) => merchantId),
  );
}

/** A merchant that is deleted comes back with its transactions, so nobody sees these without theirs. */
export const hideMadeMerchants = (scope: Scope, importId: string, merchantIds?: readonly string[]) =>
  scope.db
    .updateTable('merchant')
    .set({ deletedAt: scope.now().toISOString() })
    .where('id', 'in', selectNoted(scope, importId))
    .$if(merchantIds !== undefined, (query) => query.where(isAmong('id', merchantIds ?? [])))
    .where('id', 'in', selectOwn(scope, importId))
    .where('deletedAt', 'is', null)
    .execute();

/** The same holds for those that were deleted before, and now have something again. */
export const showMerchants = (scope: Scope, importId: string) =>
  scope.db
    .updateTable('merchant')
    .set({ deletedAt: null })
    .where('deletedAt', 'is not', null)
    .where('id', 'in', selectNamed(scope).where('arrivalId', '=', importId))
    .execute();

/**
 * Deletes some that came with a file, and shows those again that something else has come to use. Where that is another file,
 * they go with it from now on. Gives whether there were any.
 */
export async function removeSomeMerchants(scope: Scope, importId: string) {
  const { db } = scope;
  const noted = await selectNoted(scope, importId).limit(MERCHANTS_PER_STEP).execute();
  const ids = noted.map(({ merchantId }) => merchantId);
  const there = await db.selectFrom('merchant').select('id').where(isAmong('id', ids)).execute();
  for (const { id } of there) {
    if (await canBeDeleted(scope, id)) {
      await deleteMerchant(scope, id, null);
      continue;
    }
    await db.updateTable('merchant').set({ deletedAt: null }).where('id', '=', id).execute();
    const heirId = await findHeir(scope, importId, 'merchant', id);
    if (heirId) {
      await db
        .insertInto('fileImportMerchant')
        .values({ importId: heirId, merchantId: id })
        .onConflict((conflict) => conflict.doNothing())
        .execute();
    }
  }
  await db
    .deleteFrom('fileImportMerchant')
    .where('importId', '=', importId)
    .where(isAmong('merchantId', ids))
    .execute();
  return ids.length > 0;
}
