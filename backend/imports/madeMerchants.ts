import { expressionBuilder, sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import type { FileImport } from './imports.ts';
import { selectMade } from './made.ts';

const eb = expressionBuilder<Tables, 'merchant'>();

const selectNamed = ({ db }: Scope) => db.selectFrom('transactionTotal').select('transactionTotal.merchantId');

/** Whether a merchant has no transactions but those of a file. */
const isOwn = (scope: Scope, importId: string) =>
  eb.not(
    eb.exists(
      selectNamed(scope).whereRef('merchantId', '=', sql.ref('merchant.id')).where('arrivalId', '!=', importId),
    ),
  );

/** Notes those of these merchants that came with a file. Its rows may have others by the time when it is taken back. */
export const noteMerchants = (scope: Scope, { id, createdAt }: FileImport, merchantIds: readonly string[]) =>
  scope.db
    .insertInto('fileImportMade')
    .columns(['importId', 'kind', 'id'])
    .expression(
      scope.db
        .selectFrom('merchant')
        .select((eb) => [eb.val(id).as('importId'), eb.val('merchant').as('kind'), 'merchant.id'])
        .where(isAmong('merchant.id', merchantIds))
        .where('createdAt', '>=', createdAt)
        .where(isOwn(scope, id)),
    )
    .onConflict((conflict) => conflict.doNothing())
    .execute();

/** Notes the new merchants as well that people have given to a file's transactions. */
export async function noteGivenMerchants(scope: Scope, file: FileImport) {
  const given = await selectNamed(scope).where('arrivalId', '=', file.id).distinct().execute();
  await noteMerchants(
    scope,
    file,
    given.map(({ merchantId }) => merchantId),
  );
}

/**
 * Hides the merchants that a file made, as if they were deleted, so that nobody sees them without their transactions.
 */
export const hideMadeMerchants = (scope: Scope, importId: string, merchantIds?: readonly string[]) =>
  scope.db
    .updateTable('merchant')
    .set({ deletedAt: scope.now().toISOString() })
    .$if(merchantIds !== undefined, (query) => query.where(isAmong('id', merchantIds ?? [])))
    // SQLite would make lists of all that the file has made, and of all that are its own, for a few of them.
    .where(
      eb.exists(selectMade(scope, importId, 'merchant').whereRef('fileImportMade.id', '=', sql.ref('merchant.id'))),
    )
    .where(isOwn(scope, importId))
    .where('deletedAt', 'is', null)
    .execute();

/** Shows the merchants of a file's transactions, also those that were deleted before it came. */
export const showMerchants = (scope: Scope, importId: string) =>
  scope.db
    .updateTable('merchant')
    .set({ deletedAt: null })
    .where('deletedAt', 'is not', null)
    .where('id', 'in', selectNamed(scope).where('arrivalId', '=', importId))
    .execute();
