import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { canBeDeleted, deleteMerchant } from '../merchants/editing.ts';
import type { FileImport } from './imports.ts';

/** Merchants that came with a file, and that nothing else has. */
function selectMade({ db }: Scope, { id, createdAt }: FileImport) {
  const named = db.selectFrom('transactionTotal').select('transactionTotal.merchantId');
  return db
    .selectFrom('merchant')
    .select('merchant.id')
    .where('createdAt', '>=', createdAt)
    .where('id', 'in', named.where('arrivalId', '=', id))
    .where('id', 'not in', named.where('arrivalId', '!=', id));
}

/** A merchant that is deleted comes back with its transactions, so nobody sees these without theirs. */
export const hideMadeMerchants = (scope: Scope, file: FileImport) =>
  scope.db
    .updateTable('merchant')
    .set({ deletedAt: scope.now().toISOString() })
    .where('id', 'in', selectMade(scope, file))
    .where('deletedAt', 'is', null)
    .execute();

/** The same holds for those that were deleted before, and now have something again. */
export const showMerchants = ({ db }: Scope, importId: string) =>
  db
    .updateTable('merchant')
    .set({ deletedAt: null })
    .where('deletedAt', 'is not', null)
    .where(
      'id',
      'in',
      db.selectFrom('transactionTotal').select('transactionTotal.merchantId').where('arrivalId', '=', importId),
    )
    .execute();

/** Deletes those that have come with a file and have nothing left. */
export async function deleteLeftMerchants(scope: Scope, { createdAt }: FileImport, ids: readonly string[]) {
  const left = await scope.db
    .selectFrom('merchant')
    .select('id')
    .where(isAmong('id', [...new Set(ids)]))
    .where('createdAt', '>=', createdAt)
    .where(({ not, exists, selectFrom }) =>
      not(exists(selectFrom('transaction').select('transaction.id').whereRef('merchantId', '=', 'merchant.id'))),
    )
    .execute();
  for (const { id } of left) if (await canBeDeleted(scope, id)) await deleteMerchant(scope, id, null);
}
