/*
 * Renders the hook in a test app and plays both causes of a reload by hand: announced changes, and
 * app states passed to the listeners that a spy on `AppState` recorded. The tests count the calls
 * of the `reload` they hand in.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { createTestApp } from '@test/renderWithApp';
import { useReloadOn } from './useReloadOn';

/** Longer than a burst of changes. */
const pause = () => act(() => new Promise((resolve) => setTimeout(resolve, 150)));

async function renderReload(reload: () => unknown) {
  // A spy that is still in place from an earlier test keeps its calls; clearing them leaves only
  // this hook's listeners to be told.
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  const { wrapper } = await createTestApp();
  await renderHook(() => useReloadOn(['receipts'], reload), { wrapper });
  return {
    tellAppState: (status: AppStateStatus) => {
      for (const [type, listener] of listen.mock.calls) if (type === 'change') listener(status);
    },
  };
}

test('a change during a reload brings another one, once the first has ended', async () => {
  let endLoad = () => {};
  // Each call replaces `endLoad`, so it ends the latest load.
  const reload = jest.fn(() => new Promise<void>((resolve) => (endLoad = resolve)));
  await renderReload(reload);

  announceChanges('receipts');
  await pause();
  announceChanges('receipts');
  await pause();
  expect(reload).toHaveBeenCalledTimes(1);

  // The second change only set `isDue`. Ending the first load starts the run that was due, which
  // clears the mark, so no third follows.
  await act(() => endLoad());
  expect(reload).toHaveBeenCalledTimes(2);
  await act(() => endLoad());
  expect(reload).toHaveBeenCalledTimes(2);
});

test('the screen in view reloads when the app comes back from the background', async () => {
  const reload = jest.fn();
  const { tellAppState } = await renderReload(reload);
  // Only `background` sets `wasAway`, so this pair reloads nothing.
  tellAppState('inactive');
  tellAppState('active');
  expect(reload).not.toHaveBeenCalled();

  tellAppState('background');
  tellAppState('active');
  expect(reload).toHaveBeenCalledTimes(1);
});
