/*
 * Checks the two ways in which the app holds users back: privacy mode, which closes screens, and a
 * demo household, which stops actions. Alerts and restarts are mocked, so a test presses a button
 * by calling the handler that was given to `showAlert`, then looks at the store or the mocked
 * restart.
 */
import { renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { createTestStore } from '@test/createTestStore';

import { showAlert } from '@/platform/alert';
import { restartApp } from '@/platform/restart';
import * as storeRef from '@/state/storeRef';

import { useDemoHousehold } from './useDemoHousehold';
import { isRouteAllowedInDemoMode, showDemoModeBlockedAlert } from './routeGate';

jest.mock('@/platform/alert');
jest.mock('@/platform/restart');
jest.mock('../analytics/analytics');

/**
 * Looks in the third argument of the latest alert. If no button has this text nothing happens, and
 * the expectations that follow have to catch it.
 */
const pressAlertButton = (text: string) =>
  jest
    .mocked(showAlert)
    .mock.lastCall?.[2]?.find((button) => button.text === text)
    ?.onPress?.();
/**
 * A timer fires after the promise callbacks that are already waiting, so awaiting this lets
 * `switchPrivacyMode` get as far as it can.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

// Without this, `lastCall` and the call counts would carry over from the test before.
beforeEach(() => jest.clearAllMocks());

describe('privacy mode', () => {
  // Names are compared with their case, so `Budget` opens and `budget` doesn't.
  test.each([
    [false, 'Notifications', true],
    [true, 'Notifications', false],
    [true, 'Budget', true],
    [true, 'budget', false],
  ])('switched on: %s, lets %s open: %s', (isPrivacyMode, routeName, isAllowed) => {
    createTestStore({ persistentUi: { isPrivacyMode } });
    expect(isRouteAllowedInDemoMode(routeName)).toBe(isAllowed);
  });

  test('is left by a restart that waits until the change is stored', async () => {
    const store = createTestStore({ persistentUi: { isPrivacyMode: true } });
    let finishStoring = () => {};
    // Keeps the write pending until the test ends it, which makes a restart that comes too early
    // visible.
    jest.spyOn(storeRef, 'flushStore').mockReturnValue(new Promise((resolve) => (finishStoring = resolve)));

    showDemoModeBlockedAlert('Notifications');
    pressAlertButton('Exit Demo');
    await settle();
    expect(store.getState().persistentUi.isPrivacyMode).toBe(false);
    expect(restartApp).not.toHaveBeenCalled();

    finishStoring();
    await settle();
    expect(restartApp).toHaveBeenCalledTimes(1);
  });
});

describe('a guarded action', () => {
  async function attempt(isDemo: boolean) {
    const store = createTestStore({ user: { id: '1', is_demo: isDemo } });
    const { result, unmount } = await renderHook(useDemoHousehold, {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    });
    const action = jest.fn();
    result.current.blockActionForDemoHousehold(action);
    await unmount();
    return { action, store };
  }

  test('runs in an ordinary household', async () => {
    expect((await attempt(false)).action).toHaveBeenCalledTimes(1);
    expect(showAlert).not.toHaveBeenCalled();
  });

  test('gives way to the offer to sign up in a demo household', async () => {
    const { action, store } = await attempt(true);
    expect(action).not.toHaveBeenCalled();
    pressAlertButton('Sign up for Quorvan');
    expect(store.getState().user.id).toBeNull();
  });
});
