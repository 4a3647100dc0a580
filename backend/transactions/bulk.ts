import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type { TransactionUpdateParams } from '../generated/resolvers.ts';
import { toChanges } from './changes.ts';
import { deleteTransactions } from './edits.ts';
import { linkToPaydownBudget } from './paydownLinks.ts';
import { findSelectedIds, type Selection } from './selection.ts';
import { removeTags, setTags } from './tagging.ts';
import { changeTransactions, chooseGoal } from './writes.ts';

/** Transactions may have arrived since the person chose "all"; a write never takes more than they agreed to. */
async function findAgreedIds(scope: Scope, selection: Selection) {
  const ids = await findSelectedIds(scope, selection);
  if (ids.length > (selection.expectedAffectedTransactionCount ?? 0)) {
    throw new Refusal('More transactions match than you selected, so nothing was changed. Please select them again.');
  }
  return ids;
}

/** Gives the number of transactions changed. */
export async function bulkUpdate(scope: Scope, selection: Selection, updates: TransactionUpdateParams) {
  const ids = await findAgreedIds(scope, selection);
  const changes = await toChanges(scope, { ...updates, hideFromReports: updates.hide }, ids);
  await changeTransactions(scope, ids, changes);
  const { savingsGoalId: goalId, savingsGoalReconciliationAccountId: reconciliationAccountId } = updates;
  if (goalId !== undefined) await chooseGoal(scope, ids, { goalId, reconciliationAccountId });
  if (typeof updates.isLinkedToPaydownBudget === 'boolean') {
    await linkToPaydownBudget(scope, ids, updates.isLinkedToPaydownBudget);
  }
  if (updates.tags === null) await removeTags(scope, ids);
  if (updates.tags) await setTags(scope, ids, updates.tags, updates.previousTags);
  return ids.length;
}

/** Gives the number of transactions deleted. */
export async function bulkDelete(scope: Scope, selection: Selection) {
  const ids = await findAgreedIds(scope, selection);
  await deleteTransactions(scope, ids);
  return ids.length;
}
