/*
 * Follows useHasRecap across the end of a week and through a second mount, on a fake clock. The
 * steps build on each other, as both mounts share one store and the first one's answer is the
 * second one's start.
 */
import { act, renderHook } from '@testing-library/react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { Mobile_HasWeeklyRecapDocument as HAS_RECAP } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { passTime } from '@test/passTime';
import { useHasRecap } from './useHasRecap';

const OLDER_WEEK = { startDate: '2026-12-13', endDate: '2026-12-19' };
const WEEK = { startDate: '2026-12-20', endDate: '2026-12-26' };

const has = (hasRecap: boolean) => answer(HAS_RECAP, { hasRecap });

afterEach(() => jest.useRealTimers());

test('each week is asked for by itself, also by an app that is open at midnight on Sunday', async () => {
  // Month 11 is December. This is a Saturday, two minutes before its week is over, so the last
  // full week is still the older one.
  jest.useFakeTimers({ now: new Date(2026, 11, 26, 23, 58) });
  const { wrapper, store, requestsOf, setAnswer } = await createTestApp({ answers: [has(true)] });
  const { result, unmount } = await renderHook(() => useHasRecap({ skip: false }), { wrapper });
  expect(result.current).toBe(true);
  await passTime(1000);
  expect(requestsOf(HAS_RECAP)).toEqual([OLDER_WEEK]);

  setAnswer(has(false));
  // This passes midnight. The remembered yes belongs to the older week, so the new one is asked
  // for.
  await passTime(3 * 60_000);
  expect(requestsOf(HAS_RECAP)).toEqual([OLDER_WEEK, WEEK]);
  expect(result.current).toBe(false);
  await unmount();

  // The next start has the last answer until there is a new one.
  setAnswer(has(true));
  const next = await renderHook(() => useHasRecap({ skip: false }), { wrapper });
  expect(next.result.current).toBe(false);
  // A no doesn't settle the week, so new transactions lead to another request.
  await act(() => announceChanges('transactions'));
  await passTime(1000);
  expect(next.result.current).toBe(true);
  expect(store.getState().accounts).toMatchObject({ hasRecap: true, recapWeek: WEEK.startDate });

  // The yes is now remembered for this very week, so the same change asks nothing more.
  const asked = requestsOf(HAS_RECAP).length;
  await act(() => announceChanges('transactions'));
  await passTime(1000);
  expect(requestsOf(HAS_RECAP)).toHaveLength(asked);
});
