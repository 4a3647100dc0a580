import { MAX_ATTACHMENTS_PER_TRANSACTION } from '../../common/rules/limits.ts';
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { addAttachment, loadAttachmentsOf } from '../transactions/attachments.ts';
import { requireTransaction, type Transaction } from '../transactions/transactions.ts';
import { changeReceipt, hasOrder, type Receipt } from './receipts.ts';
import { updateByReceipt } from './transactionUpdates.ts';

const UNMATCHED = { status: 'pending_matches', transactionId: null, endedAt: null, isSplitSkipped: false } as const;

/** Takes the picture from the transaction that has it. The receipt keeps it. */
const detachPicture = ({ db }: Scope, { pictureId }: Receipt) =>
  db
    .deleteFrom('attachment')
    .where('publicId', '=', pictureId ?? '')
    .execute();

async function attachPicture(scope: Scope, receipt: Receipt, transactionId: string) {
  const { pictureId, filename } = receipt;
  if (!pictureId) return;
  await detachPicture(scope, receipt);
  if ((await loadAttachmentsOf(scope, transactionId)).length >= MAX_ATTACHMENTS_PER_TRANSACTION) return;
  await addAttachment(scope, { transactionId, publicId: pictureId, filename });
}

/** Ties a receipt to its transaction, and leaves the transaction's own fields alone. */
export async function tieReceipt(scope: Scope, receipt: Receipt, { id }: Pick<Transaction, 'id'>) {
  if (receipt.transactionId) throw new Refusal('This receipt belongs to another transaction already.');
  if (!hasOrder(receipt)) throw new Refusal("This receipt hasn't been read.");
  const other = await scope.db.selectFrom('receipt').select('id').where('transactionId', '=', id).executeTakeFirst();
  if (other) throw new Refusal('This transaction has a receipt already.');

  await attachPicture(scope, receipt, id);
  const endedAt = scope.now().toISOString();
  return changeReceipt(scope, receipt.id, { status: 'completed', transactionId: id, endedAt });
}

/**
 * Ties the two, and lets the receipt tell what was bought as far as the household wants that. Lists show the parts of a
 * split, but a receipt is for the whole.
 */
export async function matchReceipt(scope: Scope, receipt: Receipt, transactionId: string) {
  const chosen = await requireTransaction(scope, transactionId);
  const transaction = chosen.parentId ? await requireTransaction(scope, chosen.parentId) : chosen;
  if (receipt.transactionId === transaction.id) return receipt;
  if (transaction.pending) {
    throw new Refusal('This transaction is still pending. Please try again once it has posted.');
  }
  const matched = await tieReceipt(scope, receipt, transaction);
  const { isSplitSkipped } = await updateByReceipt(scope, matched, transaction);
  return isSplitSkipped ? changeReceipt(scope, receipt.id, { isSplitSkipped }) : matched;
}

/** For a transaction that was made from the receipt. One that named the receipt has done this by itself. */
export async function completeReceipt(scope: Scope, receipt: Receipt) {
  if (receipt.status === 'completed') return receipt;
  if (receipt.status !== 'pending_matches') throw new Refusal("This receipt hasn't been read.");
  return changeReceipt(scope, receipt.id, { status: 'completed', endedAt: scope.now().toISOString() });
}

export async function unmatchReceipt(scope: Scope, receipt: Receipt) {
  if (receipt.status !== 'completed') return receipt;
  await detachPicture(scope, receipt);
  return changeReceipt(scope, receipt.id, { ...UNMATCHED, unlinkedId: receipt.transactionId });
}

/** Sets the receipts of transactions that are about to go waiting again. */
export async function releaseReceipts({ db, now }: Scope, transactionIds: string[]) {
  await db
    .updateTable('receipt')
    .set({ ...UNMATCHED, updatedAt: now().toISOString() })
    .where('transactionId', 'is not', null)
    .where(isAmong('transactionId', transactionIds))
    .execute();
}
