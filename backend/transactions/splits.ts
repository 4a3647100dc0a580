import { isEmptyObject, pick } from 'es-toolkit';
import { findSplitProblem } from '../../common/rules/splits.ts';
import { loadAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { withChanges } from '../frame/input.ts';
import { changesBetween, mergeNotes } from '../frame/merging.ts';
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
const CHANGED_MEANWHILE = 'These splits have changed in the meantime. Please open them again.';

type Parts = readonly TransactionSplitInputData[];

/** A part as it is to be saved. Of one that exists, what is absent stays. */
interface Part extends TransactionSplitInputData {
  previousTags?: readonly string[] | null;
}

const findProblem = (original: Transaction, parts: Parts) =>
  findSplitProblem(
    parts.map(({ amount }) => amount),
    fromCents(original.cents),
    'absolute',
  );

function checkParts(original: Transaction, existing: Transaction[], sent: Parts, merged: Parts) {
  if (merged.length > MAX_PARTS) throw new Refusal(`A transaction can be split into at most ${MAX_PARTS} parts.`);
  const problem = findProblem(original, sent);
  if (problem) throw new Refusal(problem);
  const unclaimed = new Set(existing.map(({ id }) => id));
  const isOutdated = merged.some(({ id }) => id && !unclaimed.delete(id));
  if (isOutdated || findProblem(original, merged)) throw new Refusal(CHANGED_MEANWHILE);
}

/** The fields for a part's goal, and for where its money is. They change together. */
const GOAL_FIELDS = ['savingsGoalId', 'savingsGoalReconciliationAccountId'] as const;

/** Has a part that names no goal belong to none, since a form may leave the field out. */
const withGoal = (part: TransactionSplitInputData): Part => ({ ...part, savingsGoalId: part.savingsGoalId ?? null });

/** What a form changed since it opened with `previous`, laid over the parts of now. */
function mergeParts(existing: Transaction[], previous: Parts, sent: Parts): Part[] {
  // Of parts that it has added itself, a form whose answer was lost knows the places only.
  const places = existing.toReversed();
  const opened = new Map(previous.map((part, place) => [part.id ?? places[place]?.id, part]));
  const stored = new Map(existing.map((part) => [part.id, part]));
  const stay = ({ id, cents }: Transaction): Part => ({ id, amount: fromCents(cents) });

  const merged = sent.flatMap((part): Part[] => {
    const before = part.id ? opened.get(part.id) : undefined;
    const now = stored.get(part.id ?? '');
    if (!before) return [withGoal(part)];
    const changes = changesBetween(before, part);
    if (!now) return isEmptyObject(changes) ? [] : [part];
    const notes = mergeNotes(now.notes, before.notes ?? null, changes.notes);
    const goal = GOAL_FIELDS.some((field) => field in changes) && pick(withGoal(part), GOAL_FIELDS);
    return [{ ...stay(now), ...changes, ...goal, notes, previousTags: before.tags }];
  });
  const added = existing.filter(({ id }) => !opened.has(id)).map(stay);
  return [...merged, ...added.toReversed()];
}

/** What a part's form sets. It sends back the part's review as it stands, which makes no new one. */
async function toPartChanges(scope: Scope, part: TransactionSplitInputData, existing?: Transaction): Promise<Changes> {
  const isSameReview = existing && part.reviewStatus === reviewStatusOf(existing);
  const edit = {
    ...part,
    merchantName: part.merchantName?.trim() || undefined,
    businessEntityId: part.businessEntityIsUnassigned ? null : (part.businessEntityId ?? undefined),
    reviewStatus: isSameReview ? undefined : part.reviewStatus,
  };
  return { ...(await toChanges(scope, edit, existing && [existing.id])), cents: toCents(part.amount ?? 0) };
}

async function saveParts(scope: Scope, original: Transaction, existing: Transaction[], parts: Part[]) {
  // A new part begins as a copy of its original, less the notes. A balance counts the original alone.
  const cleared = { hasSplits: false, notes: null, inBalanceFrom: null };
  const account = found(await loadAccount(scope, original.accountId), 'account');
  const copy: NewTransaction = { ...original, ...cleared, parentId: original.id };
  const newParts: NewTransaction[] = [];
  const goalsByPart = new Map<string, GoalChoice>();
  const tagsByPart = new Map<string, Part>();
  for (const [splitPosition, part] of parts.entries()) {
    const known = existing.find(({ id }) => id === part.id);
    const id = known?.id ?? newId();
    const changes = { ...unmarkDefaults(await toPartChanges(scope, part, known), account), splitPosition };
    if (known) await changeTransactions(scope, [id], changes);
    else newParts.push(withChanges({ ...copy, id }, changes));
    if (part.savingsGoalId !== undefined) {
      goalsByPart.set(id, { goalId: part.savingsGoalId, accountId: part.savingsGoalReconciliationAccountId });
    }
    if (part.tags !== undefined) tagsByPart.set(id, part);
  }
  await addTransactions(scope, newParts, 'byHand');
  for (const [id, { tags, previousTags }] of tagsByPart) await setTags(scope, [id], tags ?? [], previousTags);
  for (const [id, choice] of goalsByPart) await chooseGoal(scope, [id], choice);
}

/** Replaces a transaction's parts. A part sent with its id stays the same row; an empty list removes the split. */
export async function splitTransaction(
  scope: Scope,
  { transactionId, splitData, previousSplitData: previous }: UpdateTransactionSplitMutationInput,
) {
  const original = await requireTransaction(scope, transactionId);
  if (original.parentId) throw new Refusal("A part of a split can't be split again.");
  const existing = await loadParts(scope, original.id);
  const hasSplits = splitData.length > 0;
  const parts = hasSplits && previous ? mergeParts(existing, previous, splitData) : splitData.map(withGoal);
  if (hasSplits) {
    await refuseWhilePending(scope, original);
    checkParts(original, existing, splitData, parts);
  }

  const keptIds = new Set(parts.map(({ id }) => id));
  const droppedIds = existing.map(({ id }) => id).filter((id) => !keptIds.has(id));
  // A receipt must not vanish with the part that it happened to hang on.
  await scope.db
    .updateTable('attachment')
    .set({ transactionId: original.id })
    .where('transactionId', 'in', droppedIds)
    .execute();
  await removeTransactions(scope, droppedIds);
  if (original.hasSplits !== hasSplits) await changeTransactions(scope, [original.id], { hasSplits });
  await saveParts(scope, original, existing, parts);
  return { ...original, hasSplits };
}
