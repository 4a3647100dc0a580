import type { Insertable, Updateable } from 'kysely';
import { addToManualBalances, changeInManualBalances, takeFromManualBalances } from '../accounts/manualBalances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import type { Cause, GoalChoice } from '../frame/feature.ts';
import { hasChanges } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { deleteAttachmentsOf } from './attachments.ts';
import { forgetNews } from './news.ts';

export type NewTransaction = Insertable<Tables['transaction']>;
export type Changes = Updateable<Tables['transaction']>;

/** Keeps down the memory that deleting a whole household's history takes. */
const ROWS_PER_DELETION = 5000;

/** What nobody entered waits for a review where the household wants that, unless its row says otherwise. */
async function askForReviews(scope: Scope, rows: NewTransaction[]) {
  const { newTransactionsNeedReview, uncategorizedTransactionsNeedReview } = await readPreferences(scope);
  const uncategorized = (await readSystemCategoryIds(scope))('uncategorized');
  const isWanted = ({ categoryId }: NewTransaction) =>
    newTransactionsNeedReview || (uncategorizedTransactionsNeedReview && categoryId === uncategorized);
  return rows.map((row) => ({ ...row, needsReview: row.needsReview ?? isWanted(row) }));
}

/** The one way in for every transaction, whatever brings it. All rows of a call have the same columns. */
export async function addTransactions(scope: Scope, rows: NewTransaction[], cause: Cause) {
  if (rows.length === 0) return;
  await insertMany(scope.db, 'transaction', cause === 'byHand' ? rows : await askForReviews(scope, rows));
  await addToManualBalances(scope, rows);
  const ids = rows.map(({ id }) => id);
  for (const feature of scope.features) await feature.onTransactionsAdded?.(scope, ids, cause);
}

export async function changeTransactions(scope: Scope, ids: string[], changes: Changes, cause: Cause = 'byHand') {
  if (ids.length === 0 || !hasChanges(changes)) return;
  await changeInManualBalances(scope, ids, changes);
  await scope.db.updateTable('transaction').set(changes).where(isAmong('id', ids)).execute();
  for (const feature of scope.features) await feature.onTransactionsChanged?.(scope, ids, changes, cause);
}

/** Lets the savings goals know that transactions are to belong to one of them, or to none. */
export async function chooseGoal(scope: Scope, ids: string[], choice: GoalChoice) {
  for (const feature of scope.features) await feature.onGoalChosen?.(scope, ids, choice);
}

/** Removes rows, their parts and their files, without asking what that does to a split. */
export async function removeTransactions(scope: Scope, ids: string[], cause: Cause = 'byHand') {
  const parts = await scope.db.selectFrom('transaction').select('id').where(isAmong('parentId', ids)).execute();
  const doomed = [...new Set([...ids, ...parts.map(({ id }) => id)])];
  if (doomed.length === 0) return;
  for (const feature of scope.features) await feature.beforeTransactionsDeleted?.(scope, doomed, cause);
  // A clean-up changes what is remembered of the money, not where it is.
  if (cause !== 'historyDeletion') await takeFromManualBalances(scope, doomed);
  for (let start = 0; start < doomed.length; start += ROWS_PER_DELETION) {
    const batch = doomed.slice(start, start + ROWS_PER_DELETION);
    await deleteAttachmentsOf(scope, batch);
    await forgetNews(scope, batch);
    await scope.db.deleteFrom('transaction').where(isAmong('id', batch)).execute();
  }
}
