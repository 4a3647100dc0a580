/*
 * Checks the store hooks inside a test app: when they render again, and which pairs they give for
 * missing, empty and looked-up values.
 */
import { act, renderHook } from '@testing-library/react-native';

import { createTestApp } from '@test/renderWithApp';

import { getFlag } from './flags/selectors';
import { useMaybeEmptySelector, useMaybeNilSelector, useSelectors } from './hooks';
import { setTopRouteName } from './navigation/slice';
import { getUserId, getUserName } from './user/selectors';
import { updateUser } from './user/slice';

test('useSelectors renders again only when one of its values changes', async () => {
  // Only the name is given here; the id '1' expected below comes from the test app's own state.
  const { wrapper, store } = await createTestApp({ state: { user: { name: 'Ada' } } });
  const useNames = jest.fn(() => useSelectors([getUserId, getUserName]));
  const { result } = await renderHook(useNames, { wrapper });
  // Forgets the first render, so that the next check counts only those caused by a dispatch.
  useNames.mockClear();

  // Changes another slice. The selector builds a new array, but its two entries are equal, so the
  // shallow comparison prevents a render.
  await act(() => store.dispatch(setTopRouteName('Accounts')));
  expect(useNames).not.toHaveBeenCalled();

  await act(() => store.dispatch(updateUser({ name: 'Bo' })));
  expect(result.current).toEqual(['1', 'Bo']);
});

// Undefined is missing yet "not empty", and 0 is there: neither hook tests for falsiness.
test.each([
  // value, is there, is not empty
  [undefined, false, true],
  [0, true, true],
  ['', true, false],
  [{}, true, false],
  [['a'], true, true],
])('%j is there: %s, and not empty: %s', async (value, hasValue, isNotEmpty) => {
  const { wrapper } = await createTestApp();
  const select = () => value;
  const { result } = await renderHook(() => [useMaybeNilSelector(select), useMaybeEmptySelector(select)], { wrapper });
  expect(result.current).toEqual([
    [value, hasValue],
    [value, isNotEmpty],
  ]);
});

test('a selected lookup gives a pair for each key', async () => {
  const { wrapper } = await createTestApp({ state: { flags: { flags: { seen: true } } } });
  const { result } = await renderHook(() => useMaybeNilSelector(getFlag), { wrapper });
  // 'other' was never set, but `getFlag` turns that into false, which is a value and not nil.
  expect([result.current('seen'), result.current('other')]).toEqual([
    [true, true],
    [false, true],
  ]);
});
