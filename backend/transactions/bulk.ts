import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import { rewritePast } from '../frame/rewriting.ts';
import { isAmong } from '../frame/search.ts';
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

/**
 * Whether a change reaches into what was settled. What somebody ticked one by one are corrections, but "all" may be years that
 * are to count for something else, or not at all.
 */
async function isRewriting({ db, today }: Scope, { isAllSelected }: Selection, ids: string[]) {
  if (!isAllSelected || ids.length < 2) return false;
  const old = db.selectFrom('transaction').select('id').where('date', '<', startOfMonth(today()));
  return Boolean(await old.where(isAmong('id', ids)).limit(1).executeTakeFirst());
}

/** What decides for which sums a transaction counts. */
const COUNTED = ['date', 'categoryId', 'hideFromReports', 'businessEntityId'] as const;

/** Gives the number of transactions changed. */
export async function bulkUpdate(scope: Scope, selection: Selection, updates: TransactionUpdateParams) {
  const ids = await findAgreedIds(scope, selection);
  const changes = await toChanges(scope, { ...updates, hideFromReports: updates.hide });
  const change = () => changeTransactions(scope, ids, changes);
  const isCounted = COUNTED.some((name) => changes[name] !== undefined);
  const isMove = isCounted && (await isRewriting(scope, selection, ids));
  await (isMove ? rewritePast(scope, change, { isMove }) : change());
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
  const remove = () => deleteTransactions(scope, ids);
  await ((await isRewriting(scope, selection, ids)) ? rewritePast(scope, remove) : remove());
  return ids.length;
}
