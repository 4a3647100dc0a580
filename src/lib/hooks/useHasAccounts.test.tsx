/*
 * Follows one answer through its life: asked, remembered in the store, forgotten after a deletion,
 * and asked again.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { answer, createTestApp } from '@test/renderWithApp';

import { GET_HAS_ACCOUNTS, useForgetHasAccounts, useHasAccounts } from './useHasAccounts';

test('it is asked once for all who need to know, and again after a deletion that may have taken the last account', async () => {
  const { wrapper, store, setAnswer, requestsOf } = await createTestApp({
    answers: [answer(GET_HAS_ACCOUNTS, { hasAccounts: true })],
  });
  const early = await renderHook(() => ({ ...useHasAccounts(), forget: useForgetHasAccounts() }), { wrapper });
  await waitFor(() => expect(early.result.current.hasAccounts).toBe(true));

  // Set before forgetting, since the mounted hook asks again at once.
  setAnswer(answer(GET_HAS_ACCOUNTS, { hasAccounts: false }));
  await act(() => early.result.current.forget());
  await waitFor(() => expect(early.result.current.hasAccounts).toBe(false));

  const late = await renderHook(useHasAccounts, { wrapper });
  expect(late.result.current.hasAccounts).toBe(false);
  // The late hook took the cached no, so there are two requests, not three.
  expect(requestsOf(GET_HAS_ACCOUNTS)).toHaveLength(2);
  // Only a yes is remembered. A no stays in the query cache, where it can expire.
  expect(store.getState().accounts.hasAddedAccounts).toBeUndefined();
});
