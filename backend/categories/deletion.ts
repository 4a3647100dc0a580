import type { Scope } from '../frame/context.ts';
import { countReferences, moveReferences } from '../frame/references.ts';
import { Refusal } from '../frame/refusal.ts';
import { loadCategoriesOfGroup, requireCategory } from './categories.ts';
import { PROTECTED_CATEGORIES } from './defaults.ts';
import { reload, saveOrder } from './editing.ts';

/** What the question before a deletion tells of a category. Any other record can do without one. */
export async function readDeletionInfo(scope: Scope, id: string) {
  const category = await reload(scope, id);
  const { transactions = 0, rules = 0 } = await countReferences(scope, 'category', id);
  return { category, transactionsCount: transactions, rulesCount: rules };
}

/** Deletes a category, or disables one of the defaults. What is filed under it, or would be, goes to its successor. */
export async function deleteCategory(scope: Scope, id: string, successorId: string | null | undefined) {
  const { category, transactionsCount, rulesCount } = await readDeletionInfo(scope, id);
  const { groupId, systemCategory } = category;
  if (PROTECTED_CATEGORIES.has(systemCategory)) throw new Refusal("This category is needed and can't be removed.");

  const successor = successorId ? await requireCategory(scope, successorId, 'moveToCategoryId') : undefined;
  if (successor?.id === id || (!successor && transactionsCount + rulesCount > 0)) {
    throw new Refusal('Please choose another category to take over.', { field: 'moveToCategoryId' });
  }
  await moveReferences(scope, 'category', id, successor?.id);

  const successorOfBoth = { successorId: successor?.id ?? null };
  await scope.db.updateTable('category').set(successorOfBoth).where('successorId', '=', id).execute();
  if (systemCategory) {
    const changes = { ...successorOfBoth, isDisabled: true, updatedAt: scope.now().toISOString() };
    await scope.db.updateTable('category').set(changes).where('id', '=', id).execute();
    return;
  }
  await scope.db.deleteFrom('category').where('id', '=', id).execute();
  await saveOrder(scope, 'category', await loadCategoriesOfGroup(scope, groupId), 0);
}

export async function restoreCategory(scope: Scope, id: string) {
  const updatedAt = scope.now().toISOString();
  const changes = { isDisabled: false, successorId: null, updatedAt };
  await scope.db.updateTable('category').set(changes).where('id', '=', id).execute();
  return reload(scope, id);
}
