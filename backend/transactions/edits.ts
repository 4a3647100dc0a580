import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import { requireAccount } from '../accounts/accounts.ts';
import { hasManualBalance, typedInBalance } from '../accounts/manualBalances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { withChanges } from '../frame/input.ts';
import { mergeNotes } from '../frame/merging.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { CreateTransactionMutationInput, UpdateTransactionMutationInput } from '../generated/resolvers.ts';
import { readPreferences } from '../household/preferences.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { unmarkDefaults } from './assignments.ts';
import { toChanges } from './changes.ts';
import { linkToPaydownBudget } from './paydownLinks.ts';
import { loadParts, requireTransaction, type Transaction } from './transactions.ts';
import { addTransactions, changeTransactions, removeTransactions, type NewTransaction } from './writes.ts';

/** The institution may still change what a pending transaction comes to. */
export async function refuseWhilePending(scope: Scope, { pending }: Transaction) {
  if (pending && !(await readPreferences(scope)).pendingTransactionsCanBeEdited) {
    throw new Refusal('This transaction is still pending. Its amount can be changed or split once it has posted.');
  }
}

/** Owner and business are the account's unless the input names them. */
export async function createTransaction(scope: Scope, input: CreateTransactionMutationInput) {
  const account = await requireAccount(scope, input.accountId);
  if (typeof input.amount !== 'number') throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field: 'amount' });
  const defaults: NewTransaction = {
    id: newId(),
    accountId: account.id,
    date: scope.today(),
    cents: toCents(input.amount, 'amount'),
    merchantId: await findOrAddMerchant(scope, input.merchantName, 'merchantName'),
    categoryId: (await readSystemCategoryIds(scope))('uncategorized'),
    ownerUserId: account.ownerUserId,
    businessEntityId: account.businessEntityId,
    isManual: true,
  };
  const row = withChanges(defaults, unmarkDefaults(await toChanges(scope, input), account));
  if (input.shouldUpdateBalance && hasManualBalance(account)) {
    Object.assign(row, await typedInBalance(scope, account, row.date));
  }
  await addTransactions(scope, [row], 'byHand');
  for (const feature of scope.features) await feature.onTransactionCreated?.(scope, row.id, input);
  return requireTransaction(scope, row.id);
}

async function toNewCents(scope: Scope, transaction: Transaction, amount: number | null | undefined) {
  const cents = typeof amount === 'number' ? toCents(amount, 'amount') : transaction.cents;
  if (cents === transaction.cents) return undefined;
  if (transaction.hasSplits || transaction.parentId) {
    throw new Refusal('The amounts of a split have to add up. Open the splits to change them.', { field: 'amount' });
  }
  await refuseWhilePending(scope, transaction);
  return cents;
}

export async function updateTransaction(scope: Scope, input: UpdateTransactionMutationInput) {
  const before = await requireTransaction(scope, input.id);
  const { name: merchantName, category: categoryId, needsReviewByUser: needsReviewByUserId } = input;
  const notes = mergeNotes(before.notes, input.previousNotes, input.notes);
  const edit = { ...input, merchantName, categoryId, needsReviewByUserId, notes };
  const changes = await toChanges(scope, edit, [before.id]);
  await changeTransactions(scope, [before.id], { ...changes, cents: await toNewCents(scope, before, input.amount) });

  // Lists show the parts in the original's place, so they follow it, except in a date or a merchant of their own.
  const parts = before.hasSplits ? await loadParts(scope, before.id) : [];
  for (const part of parts) {
    const date = part.date === before.date ? changes.date : undefined;
    const merchantId = part.merchantId === before.merchantId ? changes.merchantId : undefined;
    await changeTransactions(scope, [part.id], { date, merchantId, hideFromReports: changes.hideFromReports });
  }
  if (typeof input.isLinkedToPaydownBudget === 'boolean') {
    await linkToPaydownBudget(scope, [before.id, ...parts.map(({ id }) => id)], input.isLinkedToPaydownBudget);
  }
  return requireTransaction(scope, before.id);
}

/** A split goes as a whole, with its original, or not at all: the remaining parts would no longer add up. */
export async function deleteTransactions(scope: Scope, ids: string[]) {
  const originals = scope.db.selectFrom('transaction').select('parentId').where(isAmong('id', ids));
  const parts = await scope.db
    .selectFrom('transaction')
    .select((eb) => ['id', eb.ref('parentId').$notNull().as('parentId')])
    .where('parentId', 'in', originals)
    .execute();
  const doomed = new Set(ids);
  if (parts.some(({ id }) => !doomed.has(id))) {
    throw new Refusal("One part of a split can't be deleted on its own. Edit the split, or delete all of its parts.");
  }
  await removeTransactions(scope, [...ids, ...parts.map(({ parentId }) => parentId)]);
}
