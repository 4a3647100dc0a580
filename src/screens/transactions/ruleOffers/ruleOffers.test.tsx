/*
 * Checks what the two rule offers pass on to the rule editor. The table test draws
 * `TransactionRuleToast` for one kind of edit at a time, presses "Create" and compares the props
 * of the screen that was opened. The last test needs no rendering, since `getRuleInitialValues` is
 * a plain function from fragments to form values.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { createNavigationRoute, registerRoute } from '@/navigation/createNavigationRoute';
import { GET_CATEGORIES } from '@/screens/categories/shared/documents';
import { Common_GetBusinessEntitiesSummaryDocument, SplitAmountType } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { answerDocument } from '@common/mocks/answerDocument';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SPLIT_FORM_FIELDS } from '../split/documents';
import { getRuleInitialValues } from './splitRule';
import { TransactionRuleToast } from './TransactionRuleToast';

// The toast opens the editor by name, so a route of that name has to exist; this one draws
// nothing, as just its props matter here.
registerRoute(createNavigationRoute(() => null, { routeName: 'CreateEditRuleScreen' }));

// A row holds the edit, the title expected for it and the action expected in the rule. The owner
// "gone" is in no list: its title gets general, but the id still reaches the rule.
test.each([
  [{ newTransactionCategory: 'gifts' }, 'Updated to 🎁 Gifts', { setCategoryAction: 'gifts' }],
  [{ newTransactionName: 'Little Wren' }, 'Updated to Little Wren', { setMerchantAction: 'Little Wren' }],
  [{ newOwnerId: OWNERSHIP_SHARED_VALUE }, 'Set owner to Shared', { actionSetOwnership: OWNERSHIP_SHARED_VALUE }],
  [{ newOwnerId: 'gone' }, 'Set new owner', { actionSetOwnership: 'gone' }],
  [
    { newBusinessEntityId: BUSINESS_ENTITY_NONE_VALUE },
    'Set business to Household',
    { actionSetBusiness: BUSINESS_ENTITY_NONE_VALUE },
  ],
])('%j is told as "%s", and makes a rule for the merchant', async (edit, title, action) => {
  const close = jest.fn();
  const { opened } = await renderWithApp(
    <TransactionRuleToast currentTransactionName="Wren" onPress={close} {...edit} />,
    {
      answers: [
        answer(GET_CATEGORIES, { categories: [{ id: 'gifts', name: 'Gifts', icon: '🎁' }] }),
        answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [] }),
      ],
    },
  );
  // Waits, because the title changes once the category, owner or business has been looked up.
  await screen.findByText(title);
  await fireEvent.press(screen.getByText('Create'));
  expect(close).toHaveBeenCalled();
  // The criterion is "Wren" in every row, also in the one that renames the merchant.
  const initialValues = { merchantNameCriteria: [{ operator: 'equals', value: 'Wren' }], ...action };
  expect(opened[0]?.props).toEqual({ initialValues });
});

test('a split is proposed for every transaction of the same merchant, category and amount', () => {
  // The explicit nulls stand for a part without an owner and without a business, which the rule
  // must spell out with the shared and the none value.
  const transaction = (amount: number) =>
    answerDocument(SPLIT_FORM_FIELDS, { amount, ownedByUser: null, businessEntity: null });
  // The parts add up to the whole: -50 and -34.32 make -84.32. The signs are gone from the
  // expected values below, where `isExpense` carries the direction.
  const rule = getRuleInitialValues(transaction(-84.32), [transaction(-50), transaction(-34.32)]);

  expect(rule?.amountCriteria).toMatchObject({ isExpense: true, operator: 'equals', value: 84.32 });
  expect(rule?.splitTransactionsAction).toMatchObject({
    amountType: SplitAmountType.ABSOLUTE,
    splitsInfo: [
      { amount: 50, ownerUserId: OWNERSHIP_SHARED_VALUE, businessEntityId: BUSINESS_ENTITY_NONE_VALUE },
      { amount: 34.32 },
    ],
  });
});
