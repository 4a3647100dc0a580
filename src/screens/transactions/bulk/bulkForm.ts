import { isUndefined, omitBy, xor } from 'es-toolkit';
import { NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import type { TransactionUpdateParams } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { ANYONE_VALUE, ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';

export const REPLACE_NOTES_PICKER_VALUE = 'replace';
const REMOVE_NOTES_PICKER_VALUE = 'remove';
const HIDE_TRANSACTION_PICKER_VALUE = 'hide';
const SHOW_TRANSACTION_PICKER_VALUE = 'show';

export const NOTES_PICKER_OPTIONS = [
  { value: REPLACE_NOTES_PICKER_VALUE, label: 'Replace notes' },
  { value: REMOVE_NOTES_PICKER_VALUE, label: 'Remove notes' },
];
export const TOGGLE_TRANSACTION_PICKER_OPTIONS = [
  { value: HIDE_TRANSACTION_PICKER_VALUE, label: 'Hide transactions' },
  { value: SHOW_TRANSACTION_PICKER_VALUE, label: 'Show transactions' },
];
export const PAYDOWN_PICKER_OPTIONS = [
  { value: true, label: 'Count as payments' },
  { value: false, label: 'Don’t count' },
];
export const RECURRING_PICKER_OPTIONS = [
  { value: true, label: 'Recurring' },
  { value: false, label: 'Not recurring' },
];

/** Each field may be unset, empty or `NO_CHANGE_VALUE`, which all leave the transactions as they are. */
export interface BulkFormValues {
  merchantName?: string;
  categoryId?: string;
  date?: string;
  ownerUserId?: string;
  businessEntityId?: string;
  notesAction?: string;
  notes?: string;
  tags?: string[];
  reviewStatus?: string;
  needsReviewByUserId?: string;
  isRecurring?: boolean | typeof NO_CHANGE_VALUE;
  hide?: string;
  /** An earlier goal's id, or null to remove the link. */
  goalId?: string | null;
  /** A goal's id, or `DEFAULT_NO_GOAL_LABEL` to remove the link. */
  savingsGoalId?: string;
  /** Where the goal's money is, for what was paid from elsewhere. */
  savingsGoalReconciliationAccountId?: string;
  /** Whether they count as what the budget pays toward debts. */
  isLinkedToPaydownBudget?: boolean | typeof NO_CHANGE_VALUE;
}

const changed = (value: string | undefined) => (value === NO_CHANGE_VALUE ? undefined : value?.trim() || undefined);
const nullFor = (sentinel: string, value: string | undefined) => (value === sentinel ? null : changed(value));

function getNotes({ notesAction, notes }: BulkFormValues) {
  if (notesAction === REMOVE_NOTES_PICKER_VALUE) return null;
  return notesAction === REPLACE_NOTES_PICKER_VALUE ? changed(notes) : undefined;
}

/**
 * Only what the person changed, in the API's terms: an absent field stays as it is, and null clears it.
 * `initialTagIds` are the tags that all of the selection carry.
 */
export function transformValuesForSubmission(
  values: BulkFormValues,
  initialTagIds: readonly string[],
): TransactionUpdateParams {
  const reviewStatus = Object.values(ReviewStatus).find((status) => status === values.reviewStatus);
  const updates: TransactionUpdateParams = {
    merchantName: changed(values.merchantName),
    categoryId: changed(values.categoryId),
    date: changed(values.date),
    ownerUserId: nullFor(OWNERSHIP_SHARED_VALUE, values.ownerUserId),
    businessEntityId: nullFor(BUSINESS_ENTITY_NONE_VALUE, values.businessEntityId),
    notes: getNotes(values),
    ...(values.tags &&
      xor(values.tags, initialTagIds).length > 0 && { tags: values.tags, previousTags: [...initialTagIds] }),
    reviewStatus,
    // The reviewer's row shows only with this status, and what is out of sight must not be sent.
    needsReviewByUserId:
      reviewStatus === ReviewStatus.NeedsReview ? nullFor(ANYONE_VALUE, values.needsReviewByUserId) : undefined,
    isRecurring: typeof values.isRecurring === 'boolean' ? values.isRecurring : undefined,
    goalId: values.goalId === null ? null : changed(values.goalId),
    savingsGoalId: nullFor(DEFAULT_NO_GOAL_LABEL, values.savingsGoalId),
    savingsGoalReconciliationAccountId: changed(values.savingsGoalReconciliationAccountId),
    isLinkedToPaydownBudget:
      typeof values.isLinkedToPaydownBudget === 'boolean' ? values.isLinkedToPaydownBudget : undefined,
    hide: changed(values.hide) ? values.hide === HIDE_TRANSACTION_PICKER_VALUE : undefined,
  };
  return omitBy(updates, isUndefined);
}
