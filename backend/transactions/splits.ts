import { findSplitProblem } from '../../common/rules/splits.ts';
import { loadAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { withChanges } from '../frame/input.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { TransactionSplitInputData, UpdateTransactionSplitMutationInput } from '../generated/resolvers.ts';
import { unmarkDefaults } from './assignments.ts';
import { toChanges } from './changes.ts';
import { refuseWhilePending } from './edits.ts';
import { setTags } from './tagging.ts';
import { loadParts, requireTransaction, reviewStatusOf, type Transaction } from './transactions.ts';
import {
  addTransactions,
  changeTransactions,
  chooseGoal,
  removeTransactions,
  type Changes,
  type GoalChoice,
  type NewTransaction,
} from './writes.ts';

const MAX_PARTS = 100;

function checkParts(original: Transaction, existing: Transaction[], parts: TransactionSplitInputData[]) {
  if (parts.length > MAX_PARTS) throw new Refusal(`A transaction can be split into at most ${MAX_PARTS} parts.`);
  const amounts = parts.map(({ amount }) => amount);
  const problem = findSplitProblem(amounts, fromCents(original.cents), 'absolute');
  if (problem) throw new Refusal(problem);
  const unclaimed = new Set(existing.map(({ id }) => id));
  if (parts.some(({ id }) => id && !unclaimed.delete(id))) {
    throw new Refusal('These splits have changed in the meantime. Please open them again.');
  }
}

/** What a part's form sets. It sends back the part's review as it stands, which makes no new one. */
async function toPartChanges(scope: Scope, part: TransactionSplitInputData, existing?: Transaction): Promise<Changes> {
  const isSameReview = existing && part.reviewStatus === reviewStatusOf(existing);
  const changes = await toChanges(scope, {
    ...part,
    merchantName: part.merchantName?.trim() || undefined,
    businessEntityId: part.businessEntityIsUnassigned ? null : (part.businessEntityId ?? undefined),
    reviewStatus: isSameReview ? undefined : part.reviewStatus,
  });
  return { ...changes, cents: toCents(part.amount ?? 0) };
}

async function saveParts(
  scope: Scope,
  original: Transaction,
  existing: Transaction[],
  parts: TransactionSplitInputData[],
) {
  // A new part begins as a copy of its original, less the notes. A balance counts the original alone.
  const cleared = { hasSplits: false, notes: null, inBalanceFrom: null };
  const account = found(await loadAccount(scope, original.accountId), 'account');
  const copy: NewTransaction = { ...original, ...cleared, parentId: original.id };
  const newParts: NewTransaction[] = [];
  const goalsByPart = new Map<string, GoalChoice>();
  const tagIdsByPart = new Map<string, readonly string[]>();
  for (const [splitPosition, part] of parts.entries()) {
    const known = existing.find(({ id }) => id === part.id);
    const id = known?.id ?? newId();
    const changes = { ...unmarkDefaults(await toPartChanges(scope, part, known), account), splitPosition };
    if (known) await changeTransactions(scope, [id], changes);
    else newParts.push(withChanges({ ...copy, id }, changes));
    // The form leaves out the goal of a part that has none.
    goalsByPart.set(id, {
      goalId: part.savingsGoalId ?? null,
      accountId: part.savingsGoalReconciliationAccountId,
    });
    if (part.tags !== undefined) tagIdsByPart.set(id, part.tags ?? []);
  }
  await addTransactions(scope, newParts, 'byHand');
  for (const [id, tagIds] of tagIdsByPart) await setTags(scope, [id], tagIds);
  for (const [id, choice] of goalsByPart) await chooseGoal(scope, [id], choice);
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

  const keptIds = new Set(splitData.map(({ id }) => id));
  const droppedIds = existing.map(({ id }) => id).filter((id) => !keptIds.has(id));
  // A receipt must not vanish with the part that it happened to hang on.
  await scope.db
    .updateTable('attachment')
    .set({ transactionId: original.id })
    .where('transactionId', 'in', droppedIds)
    .execute();
  await removeTransactions(scope, droppedIds);
  if (original.hasSplits !== hasSplits) await changeTransactions(scope, [original.id], { hasSplits });
  await saveParts(scope, original, existing, splitData);
  return { ...original, hasSplits };
}
