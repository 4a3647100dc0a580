/*
 * Runs the profile flag hook against a test app: once with a query that never answers, then with a
 * write that is refused and one that stays open.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { answer, createTestApp, never } from '@test/renderWithApp';
import { USER_PROFILE_FLAGS_MUTATION, USER_PROFILE_FLAGS_QUERY, useProfileFlag } from './useProfileFlag';

const FLAG = 'hasSeenWeeklyReviewTour';

test('a flag is unknown, not false, while it loads', async () => {
  const { wrapper } = await createTestApp({ answers: [answer(USER_PROFILE_FLAGS_QUERY, never)] });
  const { result } = await renderHook(() => useProfileFlag(FLAG), { wrapper });
  // In order: the value, the setter, whether it is loading, and the error.
  expect(result.current).toEqual([undefined, expect.any(Function), true, undefined]);
});

test('a failed write is undone, and a running one shows to every reader', async () => {
  const { wrapper, setAnswer, requestsOf } = await createTestApp({
    answers: [
      answer(USER_PROFILE_FLAGS_QUERY, { userProfile: { id: '1', [FLAG]: false } }),
      answer(USER_PROFILE_FLAGS_MUTATION, new Error('Down')),
    ],
  });
  // The hook is called twice, so that the value is read by another instance than the one that
  // writes.
  const { result } = await renderHook(() => ({ set: useProfileFlag(FLAG)[1], seen: useProfileFlag(FLAG)[0] }), {
    wrapper,
  });
  await waitFor(() => expect(result.current.seen).toBe(false));

  await act(() => expect(result.current.set(true)).rejects.toThrow('Down'));
  await waitFor(() => expect(result.current.seen).toBe(false));
  // One request went out, and it names the changed flag alone.
  expect(requestsOf(USER_PROFILE_FLAGS_MUTATION)).toEqual([{ updateProfileInput: { [FLAG]: true } }]);

  // Since this write never finishes, the true below is the optimistic value, shown while the
  // request is still open.
  setAnswer(answer(USER_PROFILE_FLAGS_MUTATION, never));
  await act(() => void result.current.set(true));
  await waitFor(() => expect(result.current.seen).toBe(true));
});
