import { MAX_NOTES_LENGTH } from '../../common/rules/limits.ts';
import { checkBookingDay } from '../accounts/balances.ts';
import { requireCategory } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { optionalText } from '../frame/input.ts';
import { startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import { readProfile, updateProfile } from '../household/profile.ts';
import { findOrAddMerchant, respellMerchant } from '../merchants/merchants.ts';
import { chooseCategory } from './chosenCategories.ts';
import type { Changes } from './writes.ts';

/**
 * What the single, bulk and split inputs have in common. Absent leaves a value; null clears it where it can be empty.
 */
export interface Edit {
  date?: string | null;
  merchantName?: string | null;
  categoryId?: string | null;
  notes?: string | null;
  hideFromReports?: boolean | null;
  isRecurring?: boolean | null;
  ownerUserId?: string | null;
  businessEntityId?: string | null;
  reviewStatus?: string | null;
  reviewed?: boolean | null;
  needsReview?: boolean | null;
  needsReviewByUserId?: string | null;
  goalId?: string | null;
}

/** Being reviewed and needing review clear each other. To name a reviewer is to ask for a review. */
function toReviewChanges({ now, userId }: Scope, edit: Edit): Changes {
  const { reviewStatus, reviewed, needsReview, needsReviewByUserId: reviewerId } = edit;
  if (reviewStatus && reviewStatus !== 'reviewed' && reviewStatus !== 'needs_review') {
    throw new Refusal('This review status is not known.', { field: 'reviewStatus' });
  }
  if (reviewed || reviewStatus === 'reviewed') {
    return { reviewerId, needsReview: false, reviewedAt: now().toISOString(), reviewedByUserId: userId };
  }
  const unreviewed = { reviewedAt: null, reviewedByUserId: null };
  if (reviewStatus || (needsReview ?? reviewerId)) return { reviewerId, needsReview: true, ...unreviewed };
  return { reviewerId, needsReview: needsReview ?? undefined, ...(reviewed === false && unreviewed) };
}

/**
 * Checks an edit, of the transactions with these ids or of new ones, and gives the columns that it sets. Members and
 * businesses are checked by their foreign keys.
 */
export async function toChanges(scope: Scope, edit: Edit, ids: readonly string[] = []): Promise<Changes> {
  const { merchantName, categoryId, ownerUserId, businessEntityId } = edit;
  const now = scope.now().toISOString();
  const review = toReviewChanges(scope, edit);
  // However a member reviews, the first steps on the dashboard count it.
  if (review.reviewedAt && !(await readProfile(scope)).hasReviewedSpending) {
    await updateProfile(scope, { hasReviewedSpending: true });
  }
  if (merchantName) await respellMerchant(scope, ids, merchantName);
  const date = edit.date ? checkBookingDay(scope, edit.date, 'date') : undefined;
  // This month's budget pays for all, also for what those of earlier months have left out.
  const isOfNow = date && date >= startOfMonth(scope.today()) ? { wasBusiness: false, wasUnknown: false } : {};
  return {
    date,
    ...isOfNow,
    merchantId:
      typeof merchantName === 'string' ? await findOrAddMerchant(scope, merchantName, 'merchantName') : undefined,
    ...(typeof categoryId === 'string' &&
      (await chooseCategory(scope, (await requireCategory(scope, categoryId, 'categoryId')).id))),
    notes: optionalText(edit.notes, 'notes', MAX_NOTES_LENGTH),
    hideFromReports: edit.hideFromReports ?? undefined,
    isRecurring: edit.isRecurring ?? undefined,
    ownerUserId,
    ownerOverriddenAt: ownerUserId === undefined ? undefined : now,
    businessEntityId,
    businessEntityOverriddenAt: businessEntityId === undefined ? undefined : now,
    earlierGoalId: edit.goalId,
    ...review,
  };
}
