/*
 * Pins down how bulk form values turn into update parameters, and how those turn into the
 * confirmation summary. Each table case runs the two steps in order, so the summary is built from
 * what is sent and not from the raw form. Tag labels have a test of their own, as the summary
 * adapter doesn't cover them.
 */
import { NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import type { TransactionUpdateParams } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { transformValuesForSubmission, type BulkFormValues } from './bulkForm';
import { confirmationModalValuesAdapter, getTagLabels } from './bulkSummary';

/**
 * The tags that the whole selection has before the edit. They are sent back as `previousTags` when
 * the tags change.
 */
const COMMON_TAGS = ['tax', 'trip'];
/**
 * Names as the screen would have looked them up. The goal's name is given outright, so g1 and g2
 * both read "Canoe".
 */
const LOOKUPS = {
  category: { icon: '🍏', name: 'Groceries' },
  members: [{ id: 'u1', displayName: 'Ada' }],
  goalName: 'Canoe',
  goalAccountName: 'Savings',
};

// Each case lists form values, what is sent and the summary. A missing key leaves a field alone,
// while null clears it: `goalId: null` is sent and reads "Remove goal". A blank merchant, an
// unknown review status and the same tags in another order send nothing. Notes and reviewers left
// over from an earlier choice are dropped.
test.each<[BulkFormValues, TransactionUpdateParams, object]>([
  [{ merchantName: '  ', hide: NO_CHANGE_VALUE, isRecurring: NO_CHANGE_VALUE, reviewStatus: 'other' }, {}, {}],
  [{ tags: ['trip', 'tax'] }, {}, {}],
  [{ tags: [] }, { tags: [], previousTags: COMMON_TAGS }, {}],
  [{ notesAction: 'replace', notes: '' }, {}, {}],
  [{ notes: 'left behind' }, {}, {}],
  [{ notesAction: 'remove', notes: 'left behind' }, { notes: null }, { Notes: 'Remove notes' }],
  [{ notesAction: 'replace', notes: 'remove' }, { notes: 'remove' }, { Notes: 'remove' }],
  [{ hide: 'hide' }, { hide: true }, { Visibility: 'Hide transactions' }],
  [
    { hide: 'show', isRecurring: false },
    { hide: false, isRecurring: false },
    { Recurring: 'Not recurring', Visibility: 'Show transactions' },
  ],
  [{ isLinkedToPaydownBudget: NO_CHANGE_VALUE }, {}, {}],
  [{ isLinkedToPaydownBudget: false }, { isLinkedToPaydownBudget: false }, { 'Pay down debt': 'No' }],
  [{ goalId: null }, { goalId: null }, { Goal: 'Remove goal' }],
  [{ goalId: 'g2' }, { goalId: 'g2' }, { Goal: 'Canoe' }],
  [{ savingsGoalId: 'No goal' }, { savingsGoalId: null }, { Goal: 'Remove goal' }],
  [
    { savingsGoalId: 'g1', savingsGoalReconciliationAccountId: 'a1' },
    { savingsGoalId: 'g1', savingsGoalReconciliationAccountId: 'a1' },
    { Goal: 'Canoe', 'Goal account': 'Savings' },
  ],
  [
    { categoryId: 'c1', date: '2025-01-05' },
    { categoryId: 'c1', date: '2025-01-05' },
    { Category: '🍏 Groceries', Date: 'January 5, 2025' },
  ],
  [
    { ownerUserId: OWNERSHIP_SHARED_VALUE, businessEntityId: BUSINESS_ENTITY_NONE_VALUE },
    { ownerUserId: null, businessEntityId: null },
    { Owner: 'Shared', Business: BUSINESS_ENTITY_NONE_LABEL },
  ],
  [
    { reviewStatus: 'needs_review', needsReviewByUserId: 'anyone' },
    { reviewStatus: 'needs_review', needsReviewByUserId: null },
    { 'Review status': 'Needs review', Reviewer: 'Unassign review' },
  ],
  [
    { reviewStatus: 'reviewed', needsReviewByUserId: 'u1' },
    { reviewStatus: 'reviewed' },
    { 'Review status': 'Reviewed' },
  ],
])('%j sends %j and is summed up as %j', (values, sent, summary) => {
  const updates = transformValuesForSubmission(values, COMMON_TAGS);
  // The strict comparison also fails on keys that are present but undefined. That matters because
  // the review button counts the keys of the updates to tell whether anything has changed.
  expect(updates).toStrictEqual(sent);
  expect(confirmationModalValuesAdapter(updates, LOOKUPS)).toStrictEqual(summary);
});

test('the summary names the tags that stay, come and go, also when all go', () => {
  const tags = ['tax', 'trip', 'gift', 'work'].map((id) => ({ id, name: id }));
  // Writes a removed tag with a minus, so that one list shows its state and its place.
  const describe = (chosen?: string[]) =>
    getTagLabels(tags, COMMON_TAGS, chosen).map(({ name, isRemoved }) => (isRemoved ? `-${name}` : name));

  // Tax stays, trip goes and gift is new; work is neither common nor chosen and so is left out.
  // The result follows the order of `tags`, although gift was chosen before tax.
  expect(describe(['gift', 'tax'])).toEqual(['tax', '-trip', 'gift']);
  expect(describe([])).toEqual(['-tax', '-trip']);
  // Undefined means that the tags were not touched, unlike the empty array above, which removes
  // them all.
  expect(describe()).toEqual([]);
});
