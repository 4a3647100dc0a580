import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { requiredText } from '../frame/input.ts';
import { countReferences, moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { claimImage, deleteImage } from '../images/images.ts';
import { findMerchant, handOnMerchant, keepName, loadMerchant } from './merchants.ts';

export const requireMerchant = async (scope: Scope, id: string | null | undefined) =>
  found(await loadMerchant(scope, id), 'merchant');

/** Whether it can go without another merchant to take over its transactions and rules. */
export async function canBeDeleted(scope: Scope, id: string) {
  const { transactions = 0, rules = 0 } = await countReferences(scope, 'merchant', id, ['transactions', 'rules']);
  return transactions + rules === 0;
}

/** Its earlier names go on leading to it, since banks and files know no other. */
export async function renameMerchant(scope: Scope, id: string, typedName: string) {
  const before = await requireMerchant(scope, id);
  const name = requiredText(typedName, 'name');
  const nameKey = toNameKey(name);
  const namesake = await findMerchant(scope, nameKey);
  if (namesake && namesake.id !== id) {
    // One that nobody can see any more gives way, with what a deleted account still holds of it.
    const isUnseen = namesake.deletedAt !== null && (await canBeDeleted(scope, namesake.id));
    if (!isUnseen) {
      throw new Refusal(
        'Another merchant already has this name. To merge them, delete this one, and choose the other for its transactions.',
        { field: 'name' },
      );
    }
    await deleteMerchant(scope, namesake.id, id);
  }
  await scope.db.updateTable('merchant').set({ name, nameKey }).where('id', '=', id).execute();
  if (nameKey === before.nameKey) return;
  await keepName(scope, nameKey, id);
  for (const feature of scope.features) await feature.onMerchantRenamed?.(scope, before, name);
}

export async function setLogo(scope: Scope, id: string, logoId: string) {
  const before = await requireMerchant(scope, id);
  await claimImage(scope, logoId);
  await scope.db.updateTable('merchant').set({ logoId }).where('id', '=', id).execute();
  if (before.logoId !== logoId) await deleteImage(scope, before.logoId);
  return { ...before, logoId };
}

/** Hands what refers to the merchant to its successor, its names too. It needs one as long as anything refers to it. */
export async function deleteMerchant(scope: Scope, id: string, successorId: string | null | undefined) {
  const { logoId } = await requireMerchant(scope, id);
  const successor = successorId ? await requireMerchant(scope, successorId) : undefined;
  if (successor?.id === id || (!successor && !(await canBeDeleted(scope, id)))) {
    throw new Refusal('Please choose another merchant to take over.');
  }
  if (successor) {
    for (const feature of scope.features) await feature.beforeMerchantsJoined?.(scope, [id, successor.id]);
    await handOnMerchant(scope, id, successor.id);
  } else await moveReferences(scope, 'merchant', id);

  const { db } = scope;
  const isNamed = await db
    .selectFrom('transaction')
    .select('id')
    .where('merchantId', '=', id)
    .limit(1)
    .executeTakeFirst();
  if (isNamed) {
    const deletedAt = scope.now().toISOString();
    await db.updateTable('merchant').set({ deletedAt, logoId: null }).where('id', '=', id).execute();
  } else {
    await db.deleteFrom('merchant').where('id', '=', id).execute();
  }
  await deleteImage(scope, logoId);
}
