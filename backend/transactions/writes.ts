import type { Insertable, Updateable } from 'kysely';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import { countOnce, keepMoves } from '../accounts/keptMoves.ts';
import { followMoves, moveTyped, movingBalances } from '../accounts/manualBalances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import { deleteInBatches, inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { cutText, hasChanges } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { handOnNames, loadMerchant } from '../merchants/merchants.ts';
import { deleteAttachmentsOf } from './attachments.ts';
import { hasArrived, selectExisting } from './filters.ts';
import { isBetweenPeople } from './kinds.ts';
import { forgetNews } from './news.ts';
import { MAX_STATEMENT_LENGTH } from './statements.ts';
import { deleteInBulk } from './totals.ts';

/**
 * How many transactions are deleted in bulk. With fewer, it takes no longer to adjust the running totals one by one.
 */
const MIN_IN_BULK = 1000;

export type NewTransaction = Insertable<Tables['transaction']>;
export type Changes = Updateable<Tables['transaction']>;

/** Why transactions arrive, change or go. The sample's history counts as a first import. */
export type Cause = 'byHand' | 'refresh' | 'firstImport' | 'historyDeletion' | 'accountDeletion';

/** The savings goal that transactions are to belong to. */
export interface GoalChoice {
  /** Null for none. */
  goalId: string | null;
  /** The account with the goal's money, wherever the transactions were paid from. */
  accountId?: string | null;
  /** The same, but only for spending from accounts that hold none of it. */
  reconciliationAccountId?: string | null;
}

/**
 * Asks for reviews of transactions that nobody entered, where the household wants that and their rows don't say
 * otherwise.
 */
async function askForReviews(scope: Scope, rows: NewTransaction[]) {
  const { newTransactionsNeedReview, uncategorizedTransactionsNeedReview } = await readPreferences(scope);
  const uncategorized = (await readSystemCategoryIds(scope))('uncategorized');
  const isWanted = ({ categoryId }: NewTransaction) =>
    newTransactionsNeedReview || (uncategorizedTransactionsNeedReview && categoryId === uncategorized);
  return rows.map((row) => ({ ...row, needsReview: row.needsReview ?? isWanted(row) }));
}

/**
 * Gives the test whether a transaction is from before the first day of its account, so that nobody has budgeted with
 * it. What comes for later days is only late.
 */
export async function findUnknownPast(scope: Scope, accountIds: readonly string[]) {
  const month = startOfMonth(scope.today());
  const firstDays = new Map<string, string>();
  for (const accountId of new Set(accountIds)) {
    const first = await scope.db
      .selectFrom('transaction')
      .select('date')
      .where('accountId', '=', accountId)
      .where(hasArrived)
      .orderBy('date')
      .limit(1)
      .executeTakeFirst();
    if (first && first.date < month) firstDays.set(accountId, first.date);
  }
  return ({ accountId, date }: Pick<NewTransaction, 'accountId' | 'date'>) =>
    date < (firstDays.get(accountId) ?? month);
}

export type IsUnknown = Awaited<ReturnType<typeof findUnknownPast>>;

/**
 * Saves new transactions, for `addTransactions` and imports, which tell the features of them. What comes little by
 * little brings along what `findUnknownPast` has found at the beginning.
 */
export async function insertTransactions(scope: Scope, arrived: NewTransaction[], cause: Cause, known?: IsUnknown) {
  const accountIds = arrived.map(({ accountId }) => accountId);
  const isUnknown = known ?? (cause === 'firstImport' ? await findUnknownPast(scope, accountIds) : () => false);
  const rows = arrived.map((row) => ({
    wasUnknown: isUnknown(row),
    ...row,
    statement: row.statement && cutText(row.statement, MAX_STATEMENT_LENGTH),
  }));
  await insertMany(scope.db, 'transaction', cause === 'byHand' ? rows : await askForReviews(scope, rows));
  if (cause === 'firstImport') await countOnce(scope, rows);
}

/** Adds transactions, whatever brings them. All rows of a call have the same columns. */
export async function addTransactions(scope: Scope, rows: NewTransaction[], cause: Cause) {
  if (rows.length === 0) return;
  await insertTransactions(scope, rows, cause);
  await followMoves(
    scope,
    rows.flatMap(({ accountId, inBalanceFrom }) => (inBalanceFrom ? accountId : [])),
  );
  const ids = rows.map(({ id }) => id);
  for (const feature of scope.features) {
    await feature.onTransactionsAdded?.(scope, ids, cause);
    await feature.afterTransactionsAdded?.(scope, ids, cause);
  }
}

/** How many of some transactions a merchant had, and the text of one. */
interface Left {
  count: number;
  statement: string | null;
}

/** Lists the merchants of these transactions, but for the one given. */
async function listMerchantsOf({ db }: Scope, ids: string[], exceptId: string) {
  const found = new Map<string, Left>();
  await inBatches(ids, async (batch) => {
    const rows = await db
      .selectFrom('transaction')
      .select(({ fn }) => ['merchantId', fn.countAll<number>().as('count'), fn.max('statement').as('statement')])
      .groupBy('merchantId')
      .where(isAmong('id', batch))
      .where('parentId', 'is', null)
      .where('merchantId', '!=', exceptId)
      .execute();
    for (const { merchantId, count, statement } of rows) {
      found.set(merchantId, { count: count + (found.get(merchantId)?.count ?? 0), statement });
    }
  });
  return found;
}

/** Whether a merchant is who was paid by Zelle or the like, and not only called by that, as "Venmo" is. */
async function isPayee(scope: Scope, merchantId: string, statement: string | null) {
  if (!statement || !isBetweenPeople(statement)) return false;
  const name = (await loadMerchant(scope, merchantId))?.name ?? '';
  return !readName(name).isNobody && !isBetweenPeople(name);
}

async function tellOfLeftMerchants(scope: Scope, left: ReadonlyMap<string, Left>, successorId: string, cause: Cause) {
  for (const [merchantId, { count, statement }] of left) {
    const isInUse = await selectExisting(scope)
      .select('id')
      .where('merchantId', '=', merchantId)
      .where('parentId', 'is', null)
      .limit(1)
      .executeTakeFirst();
    if (isInUse) continue;
    // A single transaction may have been an exception, since a bank may call many shops by one name. But a payee is one
    // person.
    const isMeant = count > 1 || (cause === 'byHand' && (await isPayee(scope, merchantId, statement)));
    if (isMeant) await handOnNames(scope, merchantId, successorId);
    for (const feature of scope.features) await feature.onMerchantLeft?.(scope, merchantId, successorId);
  }
}

/** The columns of a category that neither a person nor a rule chose. */
export const NOT_CHOSEN = { categoryOverriddenAt: null, categorizedBy: null, categoryRuleId: null };

export async function changeTransactions(scope: Scope, ids: string[], changes: Changes, cause: Cause = 'byHand') {
  if (ids.length === 0 || !hasChanges(changes)) return;
  const { merchantId } = changes;
  const merchantsBefore = merchantId ? await listMerchantsOf(scope, ids, merchantId) : new Map<string, Left>();
  const columns = {
    // The bank's name belonged to the earlier merchant, and whoever chose a category to the earlier one, unless the
    // change says otherwise.
    ...(merchantId && { givenNameKey: null }),
    ...(changes.categoryId && NOT_CHOSEN),
    ...changes,
  };
  const write = async () => {
    await inBatches(ids, (batch) =>
      scope.db.updateTable('transaction').set(columns).where(isAmong('id', batch)).execute(),
    );
    if (changes.date) await moveTyped(scope, ids, changes.date);
  };
  // A bank tells its balances as well.
  const isMove = cause === 'byHand' && (changes.date !== undefined || changes.cents !== undefined);
  await (isMove ? movingBalances(scope, ids, write, changes) : write());
  if (merchantId) await tellOfLeftMerchants(scope, merchantsBefore, merchantId, cause);
  for (const feature of scope.features) await feature.onTransactionsChanged?.(scope, ids, changes, cause);
}

/** Lets the savings goals know that transactions are to belong to one of them, or to none. */
export async function chooseGoal(scope: Scope, ids: string[], choice: GoalChoice) {
  for (const feature of scope.features) await feature.onGoalChosen?.(scope, ids, choice);
}

/** Deletes transactions with their attachments, once every feature has heard of it. */
export async function deleteTransactions(scope: Scope, ids: string[]) {
  const remove = (some: string[]) =>
    inBatches(some, async (batch) => {
      await deleteAttachmentsOf(scope, batch);
      await forgetNews(scope, batch);
      await scope.db.deleteFrom('transaction').where(isAmong('id', batch)).execute();
    });
  await (ids.length < MIN_IN_BULK ? remove(ids) : deleteInBulk(scope, ids, remove));
}

/** Deletes transactions with their parts, and tells the features. It doesn't ask what that does to a split. */
export async function removeTransactions(scope: Scope, ids: string[], cause: Cause = 'byHand') {
  const parts = await scope.db.selectFrom('transaction').select('id').where(isAmong('parentId', ids)).execute();
  const doomed = [...new Set([...ids, ...parts.map(({ id }) => id)])];
  if (doomed.length === 0) return;
  for (const feature of scope.features) await feature.beforeTransactionsDeleted?.(scope, doomed, cause);
  const remove = () => deleteTransactions(scope, doomed);
  if (cause === 'byHand') return movingBalances(scope, doomed, remove, { cents: 0 });
  // A clean-up changes what is remembered of the money, not where it is.
  if (cause === 'historyDeletion') await keepMoves(scope, doomed);
  await remove();
}

/** Deletes the transactions of a household that is deleted as a whole, so that no feature has to hear of it. */
export const clearHistory = ({ db }: Scope) =>
  deleteInBatches((max) =>
    db
      .deleteFrom('transaction')
      .where('id', 'in', db.selectFrom('transaction').select('id').limit(max))
      .executeTakeFirstOrThrow(),
  );
