/*
 * Checks that `useMenu` holds a chosen action back until `onClosed` is called, and that a second
 * `onClosed` does not run it again.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useMenu } from './useMenu';

test('a chosen action runs once, and only after the menu has closed', async () => {
  const action = jest.fn();
  const { result } = await renderHook(useMenu);
  await act(() => result.current.open());
  await act(() => result.current.choose(action));
  expect(result.current.modalProps.visible).toBe(false);
  expect(action).not.toHaveBeenCalled();

  result.current.modalProps.onClosed();
  result.current.modalProps.onClosed();
  expect(action).toHaveBeenCalledTimes(1);
});
