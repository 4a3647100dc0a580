/*
 * Checks how push tokens, taps, permissions and the search for new activity behave with the
 * platform and the server stubbed. `stubPlatform` replaces the push calls and hands back the
 * spies, from which tests take the registered callbacks and call them as the platform would. Tests
 * that depend on delays run on fake timers moved on by `passTime`, and go back to real ones at
 * their end.
 */
import { passTime } from '@test/passTime';
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { apiGroups } from '@/lib/rest/apiGroups';
import { settings } from '@/lib/settings';
import { push } from '@/platform/push';
import { Common_GetHasSyncedAccountsDocument, Common_HasActivityDocument } from '@common/generated/graphql';
import { createTestStore } from '@test/createTestStore';
import { answer, createTestApp } from '@test/renderWithApp';
import { notifications } from './notifications';
import { useFirstPushPermissionRequest } from './useFirstPushPermissionRequest';
import { useNewActivity } from './useNewActivity';
import { checkNotificationPermissions } from './thunks';

const TOKEN = { type: 'ios', value: 'device-token' };

/**
 * `isPushOn` has to be true, or the token would never be fetched. `onToken` and `onTap` are
 * stubbed to do nothing, so a callback runs just when a test calls it.
 */
function stubPlatform({ isPermitted = true } = {}) {
  jest.replaceProperty(settings, 'isPushOn', true);
  jest.spyOn(push, 'isPermitted').mockResolvedValue(isPermitted);
  jest.spyOn(push, 'getToken').mockResolvedValue(TOKEN);
  jest.spyOn(push, 'getLaunchTap').mockReturnValue(null);
  return {
    requestPermission: jest.spyOn(push, 'requestPermission').mockResolvedValue(true),
    onToken: jest.spyOn(push, 'onToken').mockReturnValue(),
    onTap: jest.spyOn(push, 'onTap').mockReturnValue(),
    createDevice: jest.spyOn(apiGroups.notification, 'createDevice').mockResolvedValue(undefined),
  };
}

// Undoes the spies and the replaced setting. The last token and tap that `notifications` remembers
// are module state, which this doesn't reset.
afterEach(() => jest.restoreAllMocks());

test('the token is sent only while signed in, once for each sign-in', async () => {
  const { createDevice, onToken } = stubPlatform();
  createTestStore();
  await notifications.configure();
  // Nobody is signed in, so `registerToken` returns before it notes the token, which stays free to
  // be sent later.
  expect(createDevice).not.toHaveBeenCalled();

  createTestStore({ user: { id: '1' } });
  await notifications.registerAfresh();
  // The same token arrives a second time through the listener and must not lead to a second
  // request.
  onToken.mock.lastCall?.[0](TOKEN);
  expect(createDevice.mock.calls).toEqual([[{ platform: 'PUSH', platform_vendor: 'APPLE', token: 'device-token' }]]);

  createTestStore({ user: { id: '2' } });
  // The token is unchanged, yet it goes out again because `registerAfresh` forgets the last one
  // sent.
  await notifications.registerAfresh();
  expect(createDevice).toHaveBeenCalledTimes(2);
});

test('a tap that launches the app and also reaches the listener is followed once', async () => {
  // Without permission no token is fetched, which keeps the test to taps alone.
  const { onTap } = stubPlatform({ isPermitted: false });
  const store = createTestStore({ user: { id: '1' } });
  const reportOpened = jest.spyOn(apiGroups.notification, 'updateSentNotification').mockResolvedValue();
  // The numeric id is reported as the text '7', and `url` is followed rather than `link`.
  const tap = { id: 7, url: '/accounts', link: '/transactions' };
  jest.spyOn(push, 'getLaunchTap').mockReturnValue(tap);

  await notifications.configure();
  onTap.mock.lastCall?.[0](tap);
  expect(reportOpened.mock.calls).toEqual([[{ id: '7', opened: true }]]);
  expect(store.getState().linking.deepLinkToOpen?.path).toContain('accounts');
});

// Columns: the state before, the system's permission, the state after. 'Unknown' without
// permission must not turn into 'Disabled'.
test.each([
  ['Unknown', false, 'Unknown'],
  ['Disabled', true, 'Enabled'],
  ['Enabled', false, 'Disabled'],
] as const)('%s becomes, with the system’s permission %s, %s', async (before, isPermitted, after) => {
  stubPlatform({ isPermitted });
  const store = createTestStore({ device: { notificationsEnabled: before } });
  await store.dispatch(checkNotificationPermissions());
  expect(store.getState().device.notificationsEnabled).toBe(after);
});

// Columns: the state before, whether there are synced accounts, the state after, and the number of
// requests. A user who stands at 'Disabled' isn't asked, even with accounts.
test.each([
  ['Unknown', true, 'Enabled', 1],
  ['Unknown', false, 'Unknown', 0],
  ['Disabled', true, 'Disabled', 0],
] as const)('the first request: %s with synced accounts %s ends as %s', async (before, hasAccounts, after, asked) => {
  jest.useFakeTimers();
  const { requestPermission } = stubPlatform();
  const { wrapper, store } = await createTestApp({
    state: { device: { notificationsEnabled: before } },
    answers: [answer(Common_GetHasSyncedAccountsDocument, { hasAccounts })],
  });
  await renderHook(useFirstPushPermissionRequest, { wrapper });
  await passTime(1000);
  expect(store.getState().device.notificationsEnabled).toBe(after);
  expect(requestPermission).toHaveBeenCalledTimes(asked);
  jest.useRealTimers();
});

test('the bells look for news after each burst of changes and on a return to the app, and at no other time', async () => {
  jest.useFakeTimers();
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { wrapper, requestsOf } = await createTestApp();
  const { unmount } = await renderHook(useNewActivity, { wrapper });
  // Gives the total of requests so far, not those of this one change, which is why the expected
  // numbers grow from `before`. The minute that passes lets any delayed request go out.
  const countAfter = async (change: () => void) => {
    await act(change);
    await passTime(60_000);
    return requestsOf(Common_HasActivityDocument).length;
  };

  // What began before may still end.
  const before = await countAfter(() => {});
  // A minute in which nothing changes adds no request, which rules out polling at that pace.
  expect(await countAfter(() => {})).toBe(before);
  const finishRefresh = () => {
    announceChanges('accounts');
    announceChanges('transactions');
  };
  // Two announcements in a row count as one burst and add a single request.
  expect(await countAfter(finishRefresh)).toBe(before + 1);
  // Calls the handler that was last registered with `AppState`, as the system would on a return to
  // the app.
  expect(await countAfter(() => listen.mock.lastCall?.[1]('active'))).toBe(before + 2);
  expect(await countAfter(() => listen.mock.lastCall?.[1]('background'))).toBe(before + 2);
  await unmount();
  // After unmounting, changes must no longer reach the hook.
  expect(await countAfter(finishRefresh)).toBe(before + 2);
  jest.useRealTimers();
});
