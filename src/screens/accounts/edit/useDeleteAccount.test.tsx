/*
 * Runs the account deletion hook against prepared answers and checks that the callback, the
 * rejection and the stored flag agree on whether the account is gone.
 */
import { act, renderHook } from '@testing-library/react-native';
import { answer, createTestApp } from '@test/renderWithApp';
import { DELETE_ACCOUNT } from '../shared/documents';
import { useDeleteAccount } from './useDeleteAccount';

// The third row shows that an error outweighs deleted: true, so that answer must reject as well.
test.each([
  [{ deleted: true }, true],
  [{ deleted: false }, false],
  [{ deleted: true, errors: { message: 'No' } }, false],
])('the answer %j counts as a deletion: %j', async (deleteAccount, isDeleted) => {
  const { wrapper, store } = await createTestApp({
    answers: [answer(DELETE_ACCOUNT, { deleteAccount })],
    state: { accounts: { hasAddedAccounts: true } },
  });
  const [onCompleted, onFailed] = [jest.fn(), jest.fn()];
  const { result } = await renderHook(() => useDeleteAccount({ onCompleted }), { wrapper });
  // The catch turns a rejection into a call of onFailed, so act resolves and the expectations
  // below run in both cases.
  await act(() => result.current[0]('1').catch(onFailed));

  expect(onCompleted).toHaveBeenCalledTimes(isDeleted ? 1 : 0);
  expect(onFailed).toHaveBeenCalledTimes(isDeleted ? 0 : 1);
  expect(store.getState().accounts.hasAddedAccounts).toBe(isDeleted ? undefined : true);
});
