import { act, renderHook, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import {
  Common_GetBusinessEntitiesBannerProfileDocument,
  Common_GetBusinessEntitiesDocument,
  Common_GetBusinessEntitiesSummaryDocument,
  Common_RecordBusinessEntitiesBannerImpressionDocument,
} from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { answer, createTestApp } from '@test/renderWithApp';
import { darkenColor, lightenColor } from './shared/colors';
import { useBusinessEntitiesBanner } from './useBusinessEntitiesBanner';
import { useBusinessEntityMutations } from './useBusinessEntityMutations';
import { useBusinessEntityOptions } from './shared/useBusinessEntityOptions';
import { useExistingFilters } from './shared/useExistingFilters';
import { useSelectBusinessEntityScreen } from './shared/useSelectBusinessEntityScreen';

const STUDIO = { id: '1', name: 'Studio' };
const BAKERY = { id: '2', name: 'Bakery' };

test('an impression of the banner waits for the count, and is sent once', async () => {
  const { wrapper, requestsOf } = await createTestApp({
    answers: [
      answer(Common_GetBusinessEntitiesBannerProfileDocument, { me: { profile: { businessEntitiesBannerCount: 2 } } }),
    ],
  });
  const { result } = await renderHook(
    function useShownBanner() {
      const { recordImpression, isLoading } = useBusinessEntitiesBanner();
      useEffect(recordImpression, [recordImpression]);
      return { recordImpression, isLoading };
    },
    { wrapper },
  );
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  await act(() => result.current.recordImpression());

  expect(requestsOf(Common_RecordBusinessEntitiesBannerImpressionDocument)).toEqual([
    { currentBusinessEntitiesBannerCount: 2 },
  ]);
});

test('a new business reaches the pickers, though no screen shows the full list', async () => {
  const { wrapper } = await createTestApp({
    answers: [
      answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [STUDIO] }),
      answer(Common_GetBusinessEntitiesDocument, { businessEntities: [STUDIO, BAKERY] }),
    ],
  });
  const { result } = await renderHook(() => ({ ...useBusinessEntityOptions(), ...useBusinessEntityMutations() }), {
    wrapper,
  });
  const labels = () => result.current.options.map(({ label }) => label);
  await waitFor(() => expect(labels()).toEqual(['None', 'Studio']));

  await act(() => result.current.upsertBusinessEntity({ name: 'Bakery' }));
  await waitFor(() => expect(labels()).toEqual(['None', 'Bakery', 'Studio']));
});

test.each([
  // settings, titles, preselected
  [{}, ['Household', 'Studio'], ['Household']],
  [{ initialBusinessEntityId: '1', defaultBusinessEntityId: null }, ['Household (default)', 'Studio'], ['Studio']],
  [
    { treatNilAsOriginal: true, includeNoChangeOption: true, nonePresentation: 'hidden' as const },
    ['No change', 'None', 'Studio'],
    [],
  ],
])('the picker with %j lists %j', async (settings, titles, preselected) => {
  const { wrapper, opened } = await createTestApp({
    answers: [answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [STUDIO] })],
  });
  const { result } = await renderHook(() => useSelectBusinessEntityScreen({ onSelectEntity: jest.fn(), ...settings }), {
    wrapper,
  });
  await waitFor(() => expect(result.current.isLoadingInitialData).toBe(false));
  result.current.showSelectBusinessEntityScreen();

  const titled = (list: string[]) => list.map((title) => ({ title }));
  expect(opened[0]?.props).toMatchObject({ options: titled(titles), selected: titled(preselected) });
});

test.each([
  ['#FFC9B1', '#e5af97', '#ffe3cb'],
  ['#000000', '#000000', '#1a1a1a'],
])('%s a tenth darker is %s, lighter %s', (color, darker, lighter) => {
  expect([darkenColor(color, 0.1), lightenColor(color, 0.1)]).toEqual([darker, lighter]);
});

test('a kept filter loses the business that was deleted and the member who left', async () => {
  const { wrapper } = await createTestApp({
    answers: [
      answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [STUDIO] }),
      answer(HOUSEHOLD_MEMBERS_QUERY, { myHousehold: { users: [{ id: 'ada' }] } }),
    ],
  });
  const optionsOf = (...values: string[]) => values.map((value) => ({ value }));
  const kept = {
    search: 'rent',
    businessEntities: optionsOf(BUSINESS_ENTITY_NONE_VALUE, '1', 'deleted'),
    ownershipSet: optionsOf(OWNERSHIP_SHARED_VALUE, 'ada', 'gone'),
  };
  const { result } = await renderHook(() => useExistingFilters(kept), { wrapper });
  await waitFor(() =>
    expect(result.current).toEqual({
      search: 'rent',
      businessEntities: optionsOf(BUSINESS_ENTITY_NONE_VALUE, '1'),
      ownershipSet: optionsOf(OWNERSHIP_SHARED_VALUE, 'ada'),
    }),
  );
});
