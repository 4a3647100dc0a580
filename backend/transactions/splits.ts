import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { TransactionSplitInputData, UpdateTransactionSplitMutationInput } from '../generated/resolvers.ts';
import { setTags } from '../tags/tagging.ts';
import { applyChanges, toChanges } from './changes.ts';
import { refuseWhilePending, removeRows } from './edits.ts';
import { loadParts, requireTransaction, type Transaction } from './transactions.ts';

const MAX_PARTS = 100;

function centsOf({ amount }: TransactionSplitInputData) {
  if (typeof amount !== 'number') throw new Refusal('Every split needs an amount.');
  return toCents(amount);
}

function checkParts(original: Transaction, existing: Transaction[], parts: TransactionSplitInputData[]) {
  if (parts.length > MAX_PARTS) throw new Refusal(`A transaction can be split into at most ${MAX_PARTS} parts.`);
  if (parts.reduce((sum, part) => sum + centsOf(part), 0) !== original.cents) {
    throw new Refusal('The splits have to add up to the amount of the original transaction.');
  }
  const unclaimed = new Set(existing.map(({ id }) => id));
  if (parts.some(({ id }) => id && !unclaimed.delete(id))) {
    throw new Refusal('These splits have changed in the meantime. Please open them again.');
  }
}

/** A new part begins as a copy of its original, less the notes. A balance counts the original alone. */
async function addPart({ db }: Scope, original: Transaction) {
  const id = newId();
  const cleared = { hasSplits: false, notes: null, businessEntityOverriddenAt: null, inBalanceFrom: null };
  await db
    .insertInto('transaction')
    .values({ ...original, ...cleared, id, parentId: original.id })
    .execute();
  return id;
}

async function savePart(scope: Scope, original: Transaction, part: TransactionSplitInputData, splitPosition: number) {
  const id = part.id || (await addPart(scope, original));
  const changes = await toChanges(scope, {
    ...part,
    merchantName: part.merchantName?.trim() || undefined,
    businessEntityId: part.businessEntityIsUnassigned ? null : (part.businessEntityId ?? undefined),
  });
  await applyChanges(scope, [id], { ...changes, cents: centsOf(part), splitPosition });
  if (part.tags !== undefined) await setTags(scope, [id], part.tags ?? []);
}

/** Replaces a transaction's parts. A part sent with its id stays the same row; an empty list removes the split. */
export async function splitTransaction(
  scope: Scope,
  { transactionId, splitData }: UpdateTransactionSplitMutationInput,
) {
  const original = await requireTransaction(scope, transactionId);
  if (original.parentId) throw new Refusal("A part of a split can't be split again.");
  const existing = await loadParts(scope, original.id);
  const hasSplits = splitData.length > 0;
  if (hasSplits) {
    await refuseWhilePending(scope, original);
    checkParts(original, existing, splitData);
  }

  const droppedIds = existing.map(({ id }) => id).filter((id) => !splitData.some((part) => part.id === id));
  // A receipt must not vanish with the part that it happened to hang on.
  await scope.db
    .updateTable('attachment')
    .set({ transactionId: original.id })
    .where('transactionId', 'in', droppedIds)
    .execute();
  await removeRows(scope, droppedIds);
  for (const [position, part] of splitData.entries()) await savePart(scope, original, part, position);
  await applyChanges(scope, [original.id], { hasSplits });
  return { ...original, hasSplits };
}
