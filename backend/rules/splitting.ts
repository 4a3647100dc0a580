/*
 * Turns a rule's split definition into new part transactions. `splitAll` first resolves each
 * part's settings into column changes, then applies those to a copy of every original, so
 * looked-up members, businesses and categories are shared by all originals. It flags the originals
 * as split and stores the parts before it adds their tags and goal links, which refer to the new
 * ids. `findShares` goes the other way, from finished part amounts back to a rule's percentages.
 */
import { isEqual } from 'es-toolkit';
import { shareOut } from '../../common/rules/splits.ts';
import { loadCategory } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { withChanges } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { toCents } from '../frame/money.ts';
import { isAmong } from '../frame/search.ts';
import { listBusinessEntities } from '../businessEntities/businessEntities.ts';
import { listMembers } from '../household/members.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { loadGoal } from '../savingsGoals/goals.ts';
import { linkByRule } from '../savingsGoals/arrivals.ts';
import { listTags } from '../tags/tags.ts';
import { chooseCategory } from '../transactions/chosenCategories.ts';
import {
  addTransactions,
  changeTransactions,
  type Cause,
  type Changes,
  type NewTransaction,
} from '../transactions/writes.ts';
import type { Definition, Split } from './definition.ts';

/**
 * An absent id matches no record, so it comes out as undefined just like one whose record is gone.
 */
const among = (id: string | undefined, records: readonly { id: string }[]) =>
  records.some((record) => record.id === id) ? id : undefined;

/** What a part sets; whatever it leaves open, or what is gone by now, stays as the original has it. */
async function toColumns(scope: Scope, part: Split, ruleId?: string): Promise<Changes> {
  const now = scope.now().toISOString();
  const [members, businesses] = [await listMembers(scope), await listBusinessEntities(scope)];
  const category = await loadCategory(scope, part.categoryId);
  // Null and undefined differ here: null is a choice (joint) and gets an override time below,
  // while undefined leaves the owner open.
  const ownerUserId = part.ownerIsJoint ? null : among(part.ownerUserId, members);
  const businessEntityId = part.businessEntityIsUnassigned ? null : among(part.businessEntityId, businesses);
  // An explicit `needsReview`, even false, wins over `reviewStatus`. With neither given this stays
  // undefined, and no review column is touched.
  const needsReview = part.needsReview ?? (part.reviewStatus ? part.reviewStatus === 'needs_review' : undefined);
  return {
    merchantId: (await loadMerchant(scope, part.merchantId))?.id,
    ...(category?.isDisabled === false && (await chooseCategory(scope, category.id, { ruleId }))),
    hideFromReports: part.hideFromReports,
    ownerUserId,
    ownerOverriddenAt: ownerUserId === undefined ? undefined : now,
    businessEntityId,
    businessEntityOverriddenAt: businessEntityId === undefined ? undefined : now,
    ...(needsReview !== undefined && {
      needsReview,
      reviewerId: needsReview ? (among(part.needsReviewByUserId, members) ?? null) : undefined,
      reviewedAt: needsReview ? null : now,
    }),
  };
}

/** Finds the fractions by which a rule splits an amount into just these parts. */
export async function findShares(scope: Scope, whole: number, parts: readonly number[]) {
  const rules = await scope.db.selectFrom('rule').select('definition').orderBy('position').execute();
  // Rules that don't split by percentage add nothing to the list, and a part without an amount
  // counts as 0.
  const known = rules.flatMap(({ definition: { splitTransactionsAction: action } }) =>
    action?.amountType === 'percentage' ? [action.splitsInfo.map(({ amount = 0 }) => amount)] : [],
  );
  // The order of the parts matters, and every amount must match. If several rules fit, the one
  // with the lowest position wins; if none does, the result is undefined.
  return known.find((shares) => isEqual(shareOut(whole, shares), parts));
}

/** Splits each of the transactions in the same way, for a rule if there is one. Their parts add up to the cent. */
export async function splitAll(
  scope: Scope,
  ids: string[],
  { amountType, splitsInfo }: NonNullable<Definition['splitTransactionsAction']>,
  cause: Cause,
  ruleId?: string,
) {
  const { db } = scope;
  const originals = await db.selectFrom('transaction').selectAll().where(isAmong('id', ids)).execute();
  const carried = await db.selectFrom('transactionTag').selectAll().where(isAmong('transactionId', ids)).execute();
  const tagsOf = Map.groupBy(carried, ({ transactionId }) => transactionId);
  const knownTags = await listTags(scope);
  const columns: Changes[] = [];
  // Filled in the order of `splitsInfo`, so that `splitPosition` can serve as the index below.
  for (const part of splitsInfo) columns.push(await toColumns(scope, part, ruleId));

  const parts: NewTransaction[] = [];
  const links: { transactionId: string; tagId: string }[] = [];
  for (const original of originals) {
    const amounts = splitsInfo.map(({ amount = 0 }) => amount);
    // Percentages are worked out anew from each original's cents, whereas fixed amounts are the
    // same for every original.
    const shares = amountType === 'percentage' ? shareOut(original.cents, amounts) : amounts.map((one) => toCents(one));
    // Whatever isn't overridden here or by the part's columns is inherited from the original.
    const copy: NewTransaction = { ...original, notes: null, inBalanceFrom: null, parentId: original.id };
    splitsInfo.forEach(({ tags }, splitPosition) => {
      const id = newId();
      parts.push(
        withChanges<NewTransaction>(
          { ...copy, id, splitPosition },
          { ...columns[splitPosition], cents: shares[splitPosition] ?? 0 },
        ),
      );
      // Only a part without a `tags` list inherits the original's tags; an empty list gives it
      // none.
      const tagIds = tags ?? (tagsOf.get(original.id) ?? []).map(({ tagId }) => tagId);
      for (const tagId of tagIds) if (among(tagId, knownTags)) links.push({ transactionId: id, tagId });
    });
  }
  await changeTransactions(scope, ids, { hasSplits: true }, cause);
  await addTransactions(scope, parts, cause);
  await insertMany(db, 'transactionTag', links);
  for (const [splitPosition, { savingsGoalId }] of splitsInfo.entries()) {
    const goal = await loadGoal(scope, savingsGoalId);
    if (!goal || goal.archivedAt) continue;
    // Parts of all originals lie in one list: with 3 originals split in 2, it has 6 entries, and
    // each position picks out 3 of them.
    const partIds = parts.filter((part) => part.splitPosition === splitPosition).map(({ id }) => id);
    await linkByRule(scope, partIds, goal.id);
  }
}
