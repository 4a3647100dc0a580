/*
 * Drives the toast hook together with the overlay host on fake timers, checking when a toast
 * leaves, which one `close` reaches and how often a haptic fires. The tests render an owner that
 * exposes the hook's result through a ref, open toasts by it inside `act`, and move the clock
 * where time matters.
 */
import { passTime } from '@test/passTime';
import { act, screen } from '@testing-library/react-native';
import { createRef, useImperativeHandle } from 'react';
import { renderWithApp } from '@test/renderWithApp';
import { removeOverlays } from '@/navigation/layer/overlays';
import { Overlays } from '@/navigation/layer/views/Overlays';
import { isIOS } from '@/platform/device';
import { triggerHaptic } from '@/platform/haptics';
import { QelToast, type QelToastProps } from './QelToast';
import { useToast } from './useToast';

jest.mock('@/platform/haptics');

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(triggerHaptic).mockClear();
});
afterEach(async () => {
  // A toast outlives its owner, so leftovers are removed by hand. This comes before the real
  // timers return, while the clock that holds the toast's timers is still installed.
  await act(() => removeOverlays());
  jest.useRealTimers();
});

async function renderToast() {
  const toast = createRef<ReturnType<typeof useToast<QelToastProps>>>();
  function Owner() {
    const controls = useToast(QelToast);
    // Without a dependency list the ref is refreshed on every render, so `isVisible` read through
    // it is the current one.
    useImperativeHandle(toast, () => controls);
    return <Overlays />;
  }
  await renderWithApp(<Owner />);
  return toast;
}

test('a toast leaves by itself after four seconds', async () => {
  const toast = await renderToast();
  await act(() => toast.current?.open({ title: 'Copied!' }));
  await passTime(3900);
  expect(screen.getByText('Copied!')).toBeOnTheScreen();

  // The first step reaches 4000 ms and starts the leaving phase; the second covers the 200 ms
  // fade. They are separate because an effect sets the second timer only after the first has
  // fired.
  await passTime(100);
  await passTime(200);
  expect(screen.queryByText('Copied!')).toBeNull();
  expect(toast.current?.isVisible).toBe(false);
});

if (isIOS) {
  test('VoiceOver reaches the rest of the app while a toast shows', async () => {
    const toast = await renderToast();
    await act(() => toast.current?.open({ title: 'Copied!' }));
    let view: ReturnType<typeof screen.getByText> | null = screen.getByText('Copied!');
    // Climbs from the text to the native overlay window. If there is none, `view` ends as null and
    // the match below fails.
    while (view && view.type !== 'RNSFullWindowOverlay') view = view.parent;
    expect(view?.props).toMatchObject({ accessibilityContainerViewIsModal: false });
  });
}

test("a close that comes before the overlay's id still closes it", async () => {
  const toast = await renderToast();
  await act(() => {
    toast.current?.open({ title: 'Refreshing' });
    // `close` chains the dismissal to the promise that `open` has just stored, so it need not know
    // the id yet.
    toast.current?.close();
  });
  await passTime(0);

  expect(screen.queryByText('Refreshing')).toBeNull();
  expect(toast.current?.isVisible).toBe(false);
});

test('two toasts make one haptic, and the hook follows the newer', async () => {
  const toast = await renderToast();
  await act(() => toast.current?.open({ title: 'First' }));
  await passTime(3000);
  await act(() => toast.current?.open({ title: 'Second' }));
  // The clock is now at 4000 ms and the first toast starts to leave, while the second is 1000 ms
  // old. When the first reports its close it is no longer the latest, so `isVisible` stays true.
  await passTime(1000);
  await passTime(200);

  expect(screen.queryByText('First')).toBeNull();
  expect(toast.current?.isVisible).toBe(true);
  expect(triggerHaptic).toHaveBeenCalledTimes(1);

  await act(() => toast.current?.close());
  expect(screen.queryByText('Second')).toBeNull();
});
