/*
 * Checks the owner and business filter rows inside a real form with faked server answers. The
 * first test covers how stored values turn into pills, the second how both rows recover from a
 * failed load.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { Form } from '@/components/forms/Form';
import {
  Common_GetBusinessEntitiesSummaryDocument,
  Common_GetHouseholdMembersDocument,
} from '@common/generated/graphql';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { OwnerOptionsFilterRow } from '@/screens/household/shared/OwnerOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from './BusinessEntityOptionsFilterRow';

// With no businesses the stored "7" matches nothing and its row is not drawn, so just the owner's
// pill is expected.
test.each([
  [[], ['Shared']],
  [[{ id: '7', name: 'Pottery' }], ['Shared', 'Pottery']],
])('with the businesses %j, stored choices become the pills %j', async (businessEntities, pills) => {
  // The stored choices carry a bare value; the name on a pill has to come from the loaded options.
  await renderWithApp(
    <Form initialValues={{ owners: [{ value: OWNERSHIP_SHARED_VALUE }], businesses: [{ value: '7' }] }}>
      <OwnerOptionsFilterRow name="owners" />
      <BusinessEntityOptionsFilterRow name="businesses" />
    </Form>,
    { answers: [answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities })] },
  );
  for (const pill of pills) expect(await screen.findByRole('button', { name: `Remove ${pill}` })).toBeOnTheScreen();
  // Works as a check for the row's title because the cases have zero or one business: no row, or
  // one.
  expect(screen.queryAllByText('Business')).toHaveLength(businessEntities.length);
});

test('members and businesses that could not be loaded are asked for again', async () => {
  const { setAnswer } = await renderWithApp(
    <Form initialValues={{ owners: [], businesses: [] }}>
      <OwnerOptionsFilterRow name="owners" />
      <BusinessEntityOptionsFilterRow name="businesses" />
    </Form>,
    {
      answers: [
        answer(Common_GetHouseholdMembersDocument, new Error('Down')),
        answer(Common_GetBusinessEntitiesSummaryDocument, new Error('Down')),
      ],
    },
  );
  // One retry text for each row; the business row must stay visible although it has no businesses
  // to show.
  const retries = await screen.findAllByText("Couldn't load the list. Try again");
  expect(retries).toHaveLength(2);

  // The new answers have to be in place before the presses, which trigger the requests again.
  setAnswer(answer(Common_GetHouseholdMembersDocument, {}));
  setAnswer(answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [{ id: '7', name: 'Pottery' }] }));
  for (const retry of retries) await fireEvent.press(retry);
  await waitFor(() => expect(screen.queryByText(/Try again/)).toBeNull());
  expect(screen.getByText('Business')).toBeOnTheScreen();
});
