/*
 * Checks that choices stored with nothing but a `value` get their labels back as pills, for owners
 * and businesses alike. Both rows sit in one form, and the businesses come from a prepared answer.
 */
import { screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { Form } from '@/components/forms/Form';
import { Common_GetBusinessEntitiesSummaryDocument } from '@common/generated/graphql';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { OwnerOptionsFilterRow } from '../household/OwnerOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from './BusinessEntityOptionsFilterRow';

// Business 7 is stored in both cases. When the answer lacks it, no pill is expected for it.
test.each([
  [[], ['Shared']],
  [[{ id: '7', name: 'Pottery' }], ['Shared', 'Pottery']],
])('with the businesses %j, stored choices become the pills %j', async (businessEntities, pills) => {
  await renderWithApp(
    <Form initialValues={{ owners: [{ value: OWNERSHIP_SHARED_VALUE }], businesses: [{ value: '7' }] }}>
      <OwnerOptionsFilterRow name="owners" />
      <BusinessEntityOptionsFilterRow name="businesses" />
    </Form>,
    { answers: [answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities })] },
  );
  for (const pill of pills) expect(await screen.findByRole('button', { name: `Remove ${pill}` })).toBeOnTheScreen();
  // The text is expected once with one business and not at all with none. `queryAllByText` gives
  // an empty list where `getAllByText` would throw.
  expect(screen.queryAllByText('Business')).toHaveLength(businessEntities.length);
});
