/*
 * Tests the hooks around businesses, and the banner, against an app whose server answers are set
 * by each test. `requestsOf` tells what was sent and `opened` which screens were asked for. Where
 * data changes midway, the new answer is set before the event that makes the app read it.
 */
import { act, renderHook, screen, userEvent, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { announceChanges } from '@/lib/graphQl/changes';
import {
  Common_GetBusinessEntitiesBannerProfileDocument,
  Common_GetBusinessEntitiesDocument,
  Common_GetBusinessEntitiesSummaryDocument,
  Common_RecordBusinessEntitiesBannerImpressionDocument,
} from '@common/generated/graphql';
import { answer, createTestApp, renderWithApp } from '@test/renderWithApp';
import { BusinessInvitation } from './BusinessInvitation';
import { darkenColor, lightenColor } from './shared/colors';
import { useBusinessEntitiesBanner } from './useBusinessEntitiesBanner';
import { useBusinessEntityMutations } from './useBusinessEntityMutations';
import { BUSINESSES_FLAG } from './shared/useAreBusinessesOn';
import { useBusinessEntityOptions } from './shared/useBusinessEntityOptions';
import { useFreshBusinesses } from './useFreshBusinesses';
import { useSelectBusinessEntityScreen } from './shared/useSelectBusinessEntityScreen';

const STUDIO = { id: '1', name: 'Studio' };
const BAKERY = { id: '2', name: 'Bakery' };

test('an impression of the banner waits for the count, and is sent once', async () => {
  const { wrapper, requestsOf } = await createTestApp({
    answers: [
      answer(Common_GetBusinessEntitiesBannerProfileDocument, { me: { profile: { businessEntitiesBannerCount: 2 } } }),
    ],
  });
  // The effect calls at mount, while the count is still loading, and the test calls again once it
  // is there. One request may come of the two, and it must carry the loaded count of 2.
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

test('the banner invites to the set-up, and goes when it is sent away', async () => {
  const profileOf = (shouldShowBusinessEntitiesBanner: boolean) =>
    answer(Common_GetBusinessEntitiesBannerProfileDocument, {
      me: { profile: { shouldShowBusinessEntitiesBanner, businessEntitiesBannerCount: 0 } },
    });
  // The flag is needed as well as the profile, because the banner stays hidden unless both allow
  // it.
  const { opened, requestsOf, setAnswer } = await renderWithApp(<BusinessInvitation />, {
    answers: [profileOf(true)],
    flags: { [BUSINESSES_FLAG]: 'on' },
  });
  await userEvent.press(await screen.findByRole('button', { name: 'Set up business tracking' }));
  expect(opened).toMatchObject([{ routeName: 'BusinessEntitySetupFlow' }]);
  expect(requestsOf(Common_RecordBusinessEntitiesBannerImpressionDocument)).toHaveLength(1);

  // Set before the press, so that a profile read again after the dismissal already says no.
  setAnswer(profileOf(false));
  await userEvent.press(screen.getByRole('button', { name: /^Dismiss/ }));
  await waitFor(() => expect(screen.queryByRole('button')).toBeNull());
});

test('a new business reaches the pickers, though no screen shows the full list', async () => {
  // Only the answer for the full list has the bakery; the one for the summary, from which the
  // pickers start, stays at the studio. The bakery can therefore reach the options only if saving
  // makes the full list load.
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
  // The new business is sorted in by name, behind the fixed first option, and not added at the
  // end.
  await waitFor(() => expect(labels()).toEqual(['None', 'Bakery', 'Studio']));
});

// Without settings the household comes first and is preselected. A default of null stands for the
// household, hence its suffix, while the initial id '1' preselects the studio. With
// `treatNilAsOriginal` a missing initial id isn't taken for the household, so nothing is
// preselected.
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
  // The options are handed over when the picker opens, so the businesses must have loaded by then.
  await waitFor(() => expect(result.current.isLoadingInitialData).toBe(false));
  result.current.showSelectBusinessEntityScreen();

  const titled = (list: string[]) => list.map((title) => ({ title }));
  // Compares titles alone, yet an array must match in length and order, so an extra option fails
  // the test.
  expect(opened[0]?.props).toMatchObject({ options: titled(titles), selected: titled(preselected) });
});

// A tenth is 26 of the 255 levels, taken from or added to each channel: C9 is 201, which gives 175
// (af) or 227 (e3). The ends hold: FF gets no lighter and 00 no darker.
test.each([
  ['#FFC9B1', '#e5af97', '#ffe3cb'],
  ['#000000', '#000000', '#1a1a1a'],
])('%s a tenth darker is %s, lighter %s', (color, darker, lighter) => {
  expect([darkenColor(color, 0.1), lightenColor(color, 0.1)]).toEqual([darker, lighter]);
});

test('a screen that is open hears of the business that somebody else has deleted', async () => {
  const list = (...businessEntities: object[]) =>
    answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities });
  const { wrapper, setAnswer } = await createTestApp({ answers: [list(STUDIO, BAKERY)] });
  const { result } = await renderHook(
    () => {
      // Mounted next to the options, as on an open screen; it is what should react to the
      // announcement.
      useFreshBusinesses();
      return useBusinessEntityOptions({ includeNoneOption: false }).options;
    },
    { wrapper },
  );
  await waitFor(() => expect(result.current).toHaveLength(2));
  // The answer comes first and the announcement second; the other way round, the reload could
  // still get both businesses.
  setAnswer(list(STUDIO));
  announceChanges('businesses');
  await waitFor(() => expect(result.current).toHaveLength(1));
});
