/*
 * Checks the way of split values from the server's answer to the form and back. Most of it runs
 * through openAndSubmit, which converts parts for the form and straight back without an edit, so
 * any difference comes from the conversions. The last test covers what the editor starts from.
 */
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { answerDocument } from '@common/mocks/answerDocument';
import { SPLIT_FORM_FIELDS } from './documents';
import {
  getDefaultSplitDataValues,
  getEditorValues,
  getInitialFormValues,
  transformSplitValuesForSubmit,
  type ParentTransaction,
} from './splitValues';

/**
 * Mock answers fill the fields that a test doesn't name.
 */
const transaction = (fields: Partial<ParentTransaction>) => ({ ...answerDocument(SPLIT_FORM_FIELDS, {}), ...fields });

function openAndSubmit(amount: number, parts: Partial<ParentTransaction>[]) {
  const values = getInitialFormValues(transaction({ amount, splitTransactions: parts.map(transaction) }));
  return { shown: values.splitData, sent: transformSplitValuesForSubmit(values, amount).splitData };
}

// For -100 the signs are flipped and the order is reversed, so -60 and -40 show as 40 and 60. For
// 100 only the order changes. A total of 0 counts as an expense: 5 and -5 become -5 and 5, then
// reversed 5 and -5.
test.each([
  [-100, [-60, -40], [40, 60]],
  [100, [60, 40], [40, 60]],
  [0, [5, -5], [5, -5]],
])('%d with the parts %j shows %j and sends the parts back as they were', (total, amounts, shownAmounts) => {
  const { shown, sent } = openAndSubmit(
    total,
    amounts.map((amount) => ({ amount })),
  );
  expect(shown.map(({ amount }) => amount)).toEqual(shownAmounts);
  // The sent parts keep the form's order, so they are reversed before being compared with the
  // server's.
  expect(sent.map(({ amount }) => amount).reverse()).toEqual(amounts);
});

test('only a business that was chosen by hand is sent', () => {
  const businessEntity = { __typename: 'BusinessEntity', id: 'studio' } as const;
  const businessEntityOverriddenAt = '2026-02-15T10:00:00Z';
  const { shown, sent } = openAndSubmit(-3, [
    { businessEntity, businessEntityOverriddenAt },
    { businessEntity: null, businessEntityOverriddenAt, ownedByUser: null },
    { businessEntity, businessEntityOverriddenAt: null },
  ]);

  // The form lists the parts backwards: index 0 is the last one given above, and index 2 the
  // first.
  expect(shown[1]).toMatchObject({ businessEntityId: BUSINESS_ENTITY_NONE_VALUE, ownerUserId: OWNERSHIP_SHARED_VALUE });
  expect(shown[0]).toMatchObject({ businessEntityId: 'studio' });
  // Looks at the keys, so a business field that is present but undefined would fail too.
  expect(Object.keys(sent[0] ?? {})).not.toContainEqual(expect.stringContaining('business'));
  expect(sent[1]).toMatchObject({ businessEntityId: null, businessEntityIsUnassigned: true, ownerUserId: null });
  expect(sent[2]).toMatchObject({ businessEntityId: 'studio', businessEntityIsUnassigned: false });
});

test("the parent's goal and tags go to a new part only, and an edited part keeps what the editor doesn't show", () => {
  const parentValues = getDefaultSplitDataValues(
    answerDocument(SPLIT_FORM_FIELDS, { savingsGoalEvent: { goal: { id: 'trip' } }, tags: [{ id: 'work' }] }),
  );
  const part = { id: 'part', date: '2026-02-15', needsReview: true, goalId: 'car', tags: [] };

  expect(getEditorValues(parentValues)).toMatchObject({ savingsGoalId: 'trip', tags: ['work'] });
  // A part without a savings goal must stay without one, and its empty tags must not be filled
  // from the parent's.
  expect(getEditorValues(parentValues, part).savingsGoalId).toBeUndefined();
  expect(getEditorValues(parentValues, part)).toMatchObject(part);
});
