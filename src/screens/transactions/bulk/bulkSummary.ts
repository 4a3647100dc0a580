/*
 * Turns a record of transaction updates into labelled text that a person can confirm, and works
 * out apart from it how the tags will change. The record mostly holds ids, so the caller passes in
 * the names that belong to them. A field passes through one helper that tells absent, null and set
 * apart, and rows without text are then dropped. Tags have no row among these: their labels come
 * from comparing the chosen ids with the initial ones.
 */
import { isString, pickBy } from 'es-toolkit';
import type { TransactionUpdateParams } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_LABEL } from '@common/lib/businessEntitySet';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { OWNERSHIP_SHARED_LABEL } from '@common/lib/ownershipSet';
import { getDescriptionForReviewStatus } from '@common/lib/transactionFilters/reviewStatus';

/**
 * Stands in when a change has no words, such as an owner id that matches no member. The row must
 * still show, because the change is still in the record.
 */
const UNNAMED = 'Unknown';

interface SummaryLookups {
  category?: { icon?: string | null; name: string };
  /**
   * Serves both the Owner and the Reviewer row.
   */
  members: readonly { id: string; displayName: string }[];
  businessName?: string;
  goalName?: string;
  /** The account that holds the goal's money. */
  goalAccountName?: string;
}

export type TagLabel = { name: string; isRemoved: boolean };

/** Nothing for a field that stays, `cleared` for one that is taken away, else the value in words. */
function display<Value>(
  value: Value | null | undefined,
  describe: (value: Value) => string | undefined,
  cleared?: string,
) {
  if (value === undefined) return undefined;
  // A null owner gives the shared label. A null merchant name has no `cleared` text, so it falls
  // through to `UNNAMED`.
  return (value === null ? cleared : describe(value)) ?? UNNAMED;
}

/** Row labels with their values, made from the very record that is sent, so that the two can't differ. */
export function confirmationModalValuesAdapter(updates: TransactionUpdateParams, lookups: SummaryLookups) {
  const { category, members, businessName, goalName, goalAccountName } = lookups;
  const getMemberName = (memberId: string) => members.find(({ id }) => id === memberId)?.displayName;

  // `isString` drops the rows of absent fields, so `{ hide: false }` gives just `{ Visibility:
  // 'Show transactions' }`. For the goal, a null `savingsGoalId` still wins over `goalId`, since
  // only undefined falls back.
  return pickBy(
    {
      Merchant: display(updates.merchantName, String),
      Category: display(updates.categoryId, () => category && `${category.icon ?? ''} ${category.name}`.trim()),
      Date: display(updates.date, isoDateToMonthDayAndYear),
      Owner: display(updates.ownerUserId, getMemberName, OWNERSHIP_SHARED_LABEL),
      Business: display(updates.businessEntityId, () => businessName, BUSINESS_ENTITY_NONE_LABEL),
      Goal: display(
        updates.savingsGoalId === undefined ? updates.goalId : updates.savingsGoalId,
        () => goalName,
        'Remove goal',
      ),
      'Goal account': display(updates.savingsGoalReconciliationAccountId, () => goalAccountName, 'Remove account'),
      'Pay down debt': display(updates.isLinkedToPaydownBudget, (isLinked) => (isLinked ? 'Yes' : 'No')),
      Notes: display(updates.notes, String, 'Remove notes'),
      'Review status': display(updates.reviewStatus, getDescriptionForReviewStatus),
      Reviewer: display(updates.needsReviewByUserId, getMemberName, 'Unassign review'),
      Recurring: display(updates.isRecurring, (isRecurring) => (isRecurring ? 'Recurring' : 'Not recurring')),
      Visibility: display(updates.hide, (hide) => (hide ? 'Hide transactions' : 'Show transactions')),
    },
    isString,
  );
}

/** The tags that all will carry, and those that all carried and will lose. */
export function getTagLabels(
  householdTags: readonly { id: string; name: string }[],
  initialIds: readonly string[],
  chosenIds: readonly string[] | null | undefined,
): TagLabel[] {
  // An empty array is not the same as none: it goes on and marks the initial tags as removed.
  if (!chosenIds) return [];
  // With initial ids a and b and chosen ids b and c, a is marked removed while b and c are not.
  // The order is that of `householdTags`, and an id missing from there gets no label.
  return householdTags
    .filter(({ id }) => chosenIds.includes(id) || initialIds.includes(id))
    .map(({ id, name }) => ({ name, isRemoved: !chosenIds.includes(id) }));
}
