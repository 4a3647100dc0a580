/*
 * Runs the state middlewares in test stores that hold only the ones a test names, over mocked
 * platform and analytics modules. System events are played by calling the listener that was last
 * registered on a mock, so a store has to exist before an event is sent. The middlewares start
 * requests without waiting for them, so such tests call `settle` before they look at the state or
 * the mocks.
 */
import { gql } from '@apollo/client';

import { APPLICATION_BACKGROUNDED, OnboardingEventNames, ScreenshotEventNames } from '@common/constants/analytics';
import { createTestStore, type TestState } from '@test/createTestStore';

import { track, trackWithAppsFlyer } from '@/lib/analytics/analytics';
import { biometrics } from '@/lib/auth/biometrics';
import { captureException } from '@/lib/errors/errorService';
import { client } from '@/lib/graphQl/client';
import { apiGroups } from '@/lib/rest/apiGroups';
import { onAppStateChange, type AppStateStatus } from '@/platform/appState';
import { fetchNetworkState, onNetworkChange } from '@/platform/netInfo';
import { onScreenshot, setContentProtected } from '@/platform/screenshots';
import { setSharedRecord } from '@/platform/sharedStorage';

import { toggleLocalAuthenticationEnabled } from '../appSettings/slice';
import { init } from '../appState/slice';
import { listenerMiddleware, onAppStatus, onLogout } from '../listeners';
import { setTopRouteName } from '../navigation/slice';
import type { AppMiddleware } from '../types';
import { INITIAL_STATE as SIGNED_OUT, login, logout } from '../user/slice';
import { logoutAction } from '../user/thunks';
import { analyticsMiddleware } from './analyticsMiddleware';
import { apolloMiddleware } from './apolloMiddleware';
import { appInitializationMiddleware } from './appInitializationMiddleware';
import { appStateMiddleware } from './appStateMiddleware';
import { budgetingSystemMiddleware } from './budgetingSystemMiddleware';
import { localAuthenticationMiddleware } from './localAuthenticationMiddleware';
import { localizationMiddleware } from './localizationMiddleware';
import { netInfoMiddleware } from './netInfoMiddleware';
import { screenshotMiddleware } from './screenshotMiddleware';
import { sharedStorageMiddleware } from './sharedStorageMiddleware';

jest.mock('@/lib/analytics/analytics');
jest.mock('@/lib/errors/alerts');
jest.mock('@/lib/errors/errorService');
jest.mock('@/platform/appState');
// Differs from the zone that the sign-in test stores for a user, so the result shows which of the
// two was kept.
jest.mock('@/platform/localization', () => ({ getDeviceTimeZone: () => 'Europe/Oslo' }));
// `fetchNetworkState` gives undefined until a test sets its answer, while netInfoMiddleware calls
// `then` on it at init and at each return to the foreground. A test that runs this middleware has
// to set it first.
jest.mock('@/platform/netInfo', () => ({ onNetworkChange: jest.fn(), fetchNetworkState: jest.fn() }));
jest.mock('@/platform/screenshots', () => ({ onScreenshot: jest.fn(), setContentProtected: jest.fn(async () => {}) }));
// Has to give a promise, because sharedStorageMiddleware calls `catch` on the result.
jest.mock('@/platform/sharedStorage', () => ({ setSharedRecord: jest.fn(async () => {}) }));

/**
 * Fields not named here keep their signed-out values.
 */
const ADA = { ...SIGNED_OUT, id: '1', name: 'Ada', token: 'token' };

/**
 * appStateMiddleware comes along in each store, so that `moveAppTo` has a listener to call and the
 * status reaches the state.
 */
const start = (middleware: AppMiddleware, state?: TestState) =>
  createTestStore(state, [appStateMiddleware, middleware]);
/**
 * Reaches the newest store only. Without a registered listener it does nothing, and the test fails
 * at its assertion instead of here.
 */
const moveAppTo = (status: AppStateStatus) => jest.mocked(onAppStateChange).mock.lastCall?.[0](status);
/**
 * A timer fires after the promise callbacks that are already queued, so the chains behind mocked
 * answers have run by then. It doesn't wait for work that needs a timer of its own.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  // Clears the recorded calls, which the tests count from zero, but leaves the implementations
  // given to the mocks above.
  jest.clearAllMocks();
  // A device without biometrics, unless a test says otherwise.
  jest.spyOn(biometrics, 'getKinds').mockResolvedValue([]);
});

describe('a launch', () => {
  test('forgets how the last run ended', () => {
    // Both values are the opposite of what a launch must show, so neither can pass by being left
    // alone.
    const store = createTestStore({ appState: { appState: 'background', fatalErrorHasOccurred: true } }, [
      appStateMiddleware,
    ]);
    store.dispatch(init());
    expect(store.getState().appState).toMatchObject({ appState: 'active', fatalErrorHasOccurred: false });
  });

  test('is told to the server, and asks for nothing else while signed out', async () => {
    // The report fails here, and the launch has to carry on regardless.
    const logAppLoaded = jest.spyOn(apiGroups.user, 'logAppLoadedOnBackend').mockRejectedValue(new Error('Offline'));
    // These spies replace nothing: a call would run the real method and then fail the assertion
    // below.
    const requests = [jest.spyOn(apiGroups.user, 'getUser'), jest.spyOn(apiGroups.user, 'updateUser')];
    createTestStore({}, [appInitializationMiddleware, localizationMiddleware, analyticsMiddleware]).dispatch(init());
    await settle();
    expect(logAppLoaded).toHaveBeenCalledTimes(1);
    requests.forEach((request) => expect(request).not.toHaveBeenCalled());
  });

  test.each([
    ['refreshes the user', [], 'Ada Byron'],
    ['never signs a user in again who left before the answer came', [logout()], ''],
  ])('%s', async (_name, meanwhile, name) => {
    jest.spyOn(apiGroups.user, 'getUser').mockResolvedValue({ ...ADA, name: 'Ada Byron' });
    const store = start(appInitializationMiddleware, { user: ADA });
    // All in one turn, so the log-out reaches the store before the answer to `getUser` does. That
    // late answer must leave the name empty, not bring back 'Ada Byron'.
    [init(), ...meanwhile].forEach((action) => store.dispatch(action));
    await settle();
    expect(store.getState().user.name).toBe(name);
  });
});

describe('the app lock', () => {
  const appSettings = { isLocalAuthenticationEnabled: true };

  // The last column says whether the user has to unlock the app. With the lock switched on,
  // 'background' gives true, yet the same move gives false while either `register` flag is set.
  test.each<[string, TestState, AppStateStatus | 'launch', boolean]>([
    ['at launch', { appSettings }, 'launch', true],
    ['at launch while switched off', {}, 'launch', false],
    ['in the background', { appSettings }, 'background', true],
    ['in the background while switched off', {}, 'background', false],
    ['under a system prompt', { appSettings }, 'inactive', false],
    ['during a sign-up', { appSettings, register: { forceShowLoggedOutNavigator: true } }, 'background', false],
    ['during its own set-up', { appSettings, register: { isBiometricSetupInProgress: true } }, 'background', false],
  ])('%s', (_name, state, event, isRequested) => {
    const store = start(localAuthenticationMiddleware, state);
    // A launch is an action, not a status of the app, so it can't go through `moveAppTo`.
    if (event === 'launch') store.dispatch(init());
    else moveAppTo(event);
    expect(store.getState().appState.userNeedsToAuthenticateLocally).toBe(isRequested);
  });

  test('hides the app in the switcher for as long as it is on', () => {
    const store = start(localAuthenticationMiddleware);
    [true, false].forEach((isOn) => store.dispatch(toggleLocalAuthenticationEnabled(isOn)));
    expect(jest.mocked(setContentProtected).mock.calls).toEqual([[true], [false]]);
  });

  test('hides the app again at its start and at each return, when its screen may be a new one', () => {
    const store = start(localAuthenticationMiddleware, { appSettings });
    store.dispatch(init());
    (['background', 'active', 'background', 'active'] as const).forEach(moveAppTo);
    // One call comes from init and one from each of the two returns to 'active'. The moves to the
    // background add none.
    expect(jest.mocked(setContentProtected).mock.calls).toEqual([[true], [true], [true]]);
  });

  test("records the device's kinds", async () => {
    jest.spyOn(biometrics, 'getKinds').mockResolvedValue(['face']);
    const store = start(localAuthenticationMiddleware);
    store.dispatch(init());
    await settle();
    expect(store.getState().device).toMatchObject({ hasFaceId: true, hasTouchId: false });
  });
});

describe('a sign-in', () => {
  test.each([
    [null, 'Europe/Oslo'],
    ['Asia/Tokyo', 'Asia/Tokyo'],
  ])('with the time zone %s ends with %s', async (timezone, expected) => {
    // Answers like a server that has saved the values. For null the middleware sends
    // 'Europe/Oslo', which comes back and is stored. For 'Asia/Tokyo' a needless request would
    // show, as its answer would overwrite the zone.
    jest.spyOn(apiGroups.user, 'updateUser').mockImplementation((values) => Promise.resolve({ ...ADA, ...values }));
    const store = start(localizationMiddleware);
    store.dispatch(login({ ...ADA, timezone }));
    await settle();
    expect(store.getState().user.timezone).toBe(expected);
  });

  test('is tracked only when it ends a sign-up', () => {
    const store = start(analyticsMiddleware);
    // An ordinary sign-in, which must add nothing: both events expected below belong to the second
    // login.
    store.dispatch(login(ADA));
    store.dispatch(login({ ...ADA, external_id: 'x', email: 'ada@example.com', signedUpAndVerified: true }));
    const properties = { userId: 'x', email: 'ada@example.com' };
    expect(jest.mocked(track).mock.calls).toEqual([
      [OnboardingEventNames.SignedUpAndVerifiedMobile, properties],
      [OnboardingEventNames.VerifiedMobile, properties],
    ]);
    expect(trackWithAppsFlyer).toHaveBeenCalledTimes(1);
  });
});

describe('a log-out', () => {
  test('happens on the device although the server fails', async () => {
    jest.spyOn(apiGroups.user, 'logout').mockRejectedValue(new Error('Offline'));
    const store = createTestStore({ user: ADA });
    // Resolves in spite of the refused request; a rejection would fail the test here.
    await store.dispatch(logoutAction());
    expect(store.getState().user).toEqual(SIGNED_OUT);
  });

  test('empties the cache, whose budgeting system reaches the store for each user', async () => {
    const store = createTestStore({}, [apolloMiddleware, budgetingSystemMiddleware]);
    // The second round shows that the store still follows the cache after it has been emptied. A
    // subscription that ended with the first log-out would fail for user 2.
    for (let user = 1; user <= 2; user++) {
      client.writeQuery({ query: gql('{ budgetSystem }'), data: { budgetSystem: 'fixed_and_flex' } });
      // Read without `settle`, so the value has to arrive during the write itself.
      expect(store.getState().widgets.budgetingSystem).toBe('fixed_and_flex');
      store.dispatch(logout());
      await settle();
      expect(client.extract()).toEqual({});
    }
  });

  test("takes the token out of the widgets' record, which is written only when it changes", () => {
    const store = start(sharedStorageMiddleware);
    // Three actions, two writes: the route is no part of the record, so the middle one leaves it
    // equal.
    [login(ADA), setTopRouteName('Accounts'), logout()].forEach((action) => store.dispatch(action));
    expect(jest.mocked(setSharedRecord).mock.calls.map(([text]) => JSON.parse(text))).toMatchObject([
      { userAuthToken: 'token', themePreference: 'system' },
      { userAuthToken: '' },
    ]);
  });
});

test('a connection lost in the background counts only if it is still lost on return', async () => {
  const offline = { isConnected: false, isInternetReachable: false };
  jest.mocked(fetchNetworkState).mockResolvedValue(offline);
  const store = start(netInfoMiddleware);
  // The listener that netInfoMiddleware registered when the store was built.
  const report = jest.mocked(onNetworkChange).mock.lastCall?.[0];

  moveAppTo('background');
  // Dropped, because the app is in the background and the report isn't of a working connection.
  // The field therefore stays undefined, not false.
  report?.(offline);
  expect(store.getState().netInfo.isConnected).toBeUndefined();

  // The return makes the middleware ask again, and the mocked answer is still offline.
  moveAppTo('active');
  await settle();
  expect(store.getState().netInfo.isConnected).toBe(false);

  // Lacks `isInternetReachable`, so it counts only because the app is active again.
  report?.({ isConnected: true });
  expect(store.getState().netInfo.isConnected).toBe(true);
});

test('a screenshot and a move to the background are tracked', () => {
  start(screenshotMiddleware, { navigation: { topRouteName: 'Accounts' } });
  jest.mocked(onScreenshot).mock.lastCall?.[0]();
  // screenshotMiddleware sends nothing for this move; the second event comes from the
  // appStateMiddleware that `start` adds.
  moveAppTo('background');
  expect(jest.mocked(track).mock.calls).toEqual([
    [ScreenshotEventNames.ScreenshotTaken, { screen: 'Accounts', scroll_x: 0, scroll_y: 0 }],
    [APPLICATION_BACKGROUNDED],
  ]);
});

describe("a feature's listener", () => {
  test('hears of a return to the foreground, but not of the launch', () => {
    const effect = jest.fn();
    const stop = onAppStatus('active', effect);
    // A launch also leaves the status at 'active', but it must not count as a return.
    start(listenerMiddleware).dispatch(init());
    moveAppTo('background');
    moveAppTo('active');
    // The listener middleware is one object shared by all stores here, so a listener left behind
    // would also hear later tests.
    stop();
    expect(effect).toHaveBeenCalledTimes(1);
  });

  test('that fails is reported and stops nothing', async () => {
    const error = new Error('The provider is unreachable');
    // The failure comes as a rejected promise, after the log-out has been reduced.
    const stop = onLogout(() => Promise.reject(error));
    const store = start(listenerMiddleware, { user: ADA });
    store.dispatch(logout());
    await settle();
    stop();
    expect(store.getState().user.id).toBeNull();
    expect(captureException).toHaveBeenCalledWith(error);
  });
});
