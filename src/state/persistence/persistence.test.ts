/*
 * Checks what one run of the app leaves for the next, with the real store and persistence code.
 * Each `launch` builds a new store over the same plain and secure storage, so a test makes changes
 * in one launch and looks at the state of a later one. `storeRoot` writes a record by hand
 * instead, to play one that is old or damaged. Both storages are emptied before each test.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { mapValues } from 'es-toolkit';
import { DateTime } from 'luxon';
import { AppState } from 'react-native';

import { INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS } from '@common/lib/transactionFilters/formValues';

import { captureException } from '@/lib/errors/errorService';
import { apiGroups } from '@/lib/rest/apiGroups';
import { credentials } from '@/platform/credentials';

import { setHasAddedAccounts, toggleAccountGroupCollapsed } from '../accounts/slice';
import { toggleLocalAuthenticationEnabled } from '../appSettings/slice';
import { getIsStoreRehydrated } from '../appState/selectors';
import { createStore } from '../createStore';
import { setHasFaceId, setNotificationsEnabled } from '../device/slice';
import { forceEmptyState } from '../employee/slice';
import { setFlag } from '../flags/slice';
import { EMPTY_ASSISTANT_STATE, INITIAL_STATE as INITIAL_UI, setUiThemePreference } from '../persistentUi/slice';
import { setRecurringFilters, toggleCollapsedRecurringGroup } from '../recurring/slice';
import { deleteToken, login, logout } from '../user/slice';
import { startPersisting, whenRestored } from './persistRoot';

/**
 * Jest moves the mock factories above the imports and lets them use outer variables only when
 * their names start with `mock`. The map is touched when a method is called, by which time it
 * exists.
 */
const mockSecrets = new Map<string, string>();

jest.mock('@/lib/errors/errorService');
jest.mock('@/platform/credentials', () => ({
  credentials: {
    getItem: (key: string) => Promise.resolve(mockSecrets.get(key) ?? null),
    setItem: (key: string, value: string) => Promise.resolve(mockSecrets.set(key, value)),
    removeItem: (key: string) => Promise.resolve(mockSecrets.delete(key)),
  },
}));

const TOKEN = 'secret-token';
const signIn = login({ id: '1', name: 'Ada', token: TOKEN });

/** One run of the app: restores, dispatches, stores, and gives the last state. */
async function launch(...actions: { type: string }[]) {
  const store = createStore({ api: apiGroups });
  const persistor = startPersisting(store);
  // Dispatched any sooner, the actions could be undone by the restore, which lays stored fields
  // over the current ones.
  await whenRestored(persistor);
  actions.forEach((action) => store.dispatch(action));
  // Covers the records and the token, so the next launch finds both up to date.
  await persistor.flush();
  return store.getState();
}

/**
 * Follows the library's format: each slice is turned into text on its own, and then the whole. The
 * slice 'none' is thus stored as a quoted string inside a string.
 */
const storeRoot = (slices: Record<string, unknown>) =>
  AsyncStorage.setItem('persist:root', JSON.stringify(mapValues(slices, (slice) => JSON.stringify(slice))));

/**
 * The default marker carries the latest version, so no migration runs unless a test passes another
 * one.
 */
async function restoreUi(persistentUi: object, _persist: object | undefined = { version: 2 }) {
  await storeRoot({ persistentUi, _persist });
  return (await launch()).persistentUi;
}

beforeEach(async () => {
  jest.clearAllMocks();
  mockSecrets.clear();
  await AsyncStorage.clear();
});

test('an app that is left stores its changes at once', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const store = createStore({ api: apiGroups });
  await whenRestored(startPersisting(store));

  // No timer gets its turn any more.
  jest.useFakeTimers({ doNotFake: ['nextTick'] });
  // Dispatched under fake timers, so a write that waits for a timer can't be the one that stores
  // it.
  store.dispatch(signIn);
  // Each call holds an event name and a listener. All of them get the status, so the test needn't
  // know which one belongs to the persistence.
  for (const [, listener] of listen.mock.calls) listener('background');
  // `nextTick` was left real, which allows a wait that needs no timer.
  await new Promise((resolve) => process.nextTick(resolve));
  jest.useRealTimers();
  expect(await AsyncStorage.getItem('persist:root')).toContain('Ada');
});

describe('a restart', () => {
  // A mix on purpose: the recurring filters, the face flag and the forced empty state must be gone
  // after a restart, the others must return.
  const changes = [
    signIn,
    setUiThemePreference('dark'),
    toggleLocalAuthenticationEnabled(true),
    setFlag({ flag: 'seen', value: true }),
    setHasAddedAccounts(true),
    toggleAccountGroupCollapsed('cash'),
    toggleCollapsedRecurringGroup('due'),
    setRecurringFilters({ accounts: [{ value: '1' }] }),
    setNotificationsEnabled('Enabled'),
    setHasFaceId(true),
    forceEmptyState(true),
  ];

  test('brings back what is stored, and only that', async () => {
    await launch(...changes);
    const state = await launch();

    expect(state).toMatchObject({
      user: { id: '1', name: 'Ada', token: TOKEN },
      persistentUi: { uiThemePreference: 'dark' },
      accounts: { hasAddedAccounts: true, collapsedAccountGroups: { cash: true } },
      recurring: { collapsedGroupsMap: { due: true } },
      device: { notificationsEnabled: 'Enabled', hasFaceId: false },
      employee: { forceEmptyState: false },
    });
    // Needs `toEqual`, since an empty object inside `toMatchObject` would match a filled one too.
    expect(state.recurring.filters).toEqual({});
  });

  test('after a log-out keeps the settings of the device and nothing of the user', async () => {
    await launch(...changes);
    const signedOut = await launch(logout());
    expect(getIsStoreRehydrated(signedOut)).toBe(true);

    // Looks at the state right after the log-out and at that of another launch. A reset that never
    // reached the storage would fail in the second.
    for (const state of [signedOut, await launch()]) {
      expect(state).toMatchObject({
        user: { id: null, name: '', token: null },
        persistentUi: { uiThemePreference: 'system' },
        appSettings: { isLocalAuthenticationEnabled: true },
        device: { notificationsEnabled: 'Enabled' },
        flags: { flags: { seen: true } },
      });
      expect(state.accounts.hasAddedAccounts).toBeUndefined();
      expect(state.accounts.collapsedAccountGroups).toEqual({});
      expect(state.recurring.collapsedGroupsMap).toEqual({});
    }
  });

  test('brings back what changed after a log-out', async () => {
    // The reset must not end the writing: what changes after it has to be stored like anything
    // else.
    await launch(signIn, logout(), toggleAccountGroupCollapsed('loans'));
    expect((await launch()).accounts.collapsedAccountGroups).toEqual({ loans: true });
  });
});

describe('the token', () => {
  test('goes to the secure storage alone', async () => {
    await launch(signIn);
    const plainStorage = JSON.stringify(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()));
    // Proves that the user was written at all; without that, the missing token would mean nothing.
    expect(plainStorage).toContain('Ada');
    expect(plainStorage).not.toContain(TOKEN);
    expect([...mockSecrets.values()]).toEqual([TOKEN]);
  });

  test.each([logout(), deleteToken()])('is deleted by $type', async (action) => {
    // Signed in during an earlier launch, so the token to delete is one that was restored.
    await launch(signIn);
    await launch(action);
    expect(mockSecrets.size).toBe(0);
  });

  test('is deleted when it has outlived its user, as after a reinstall', async () => {
    await launch(signIn);
    // Empties the plain storage only. The token is left without a stored user, and the next launch
    // has to drop it.
    await AsyncStorage.clear();
    expect((await launch()).user.token).toBeNull();
    expect(mockSecrets.size).toBe(0);
  });

  test('survives a launch at which it could not be read', async () => {
    await launch(signIn);
    // Fails a single read. That launch runs without a token but must not delete the stored one,
    // which the launch after it finds again.
    jest.spyOn(credentials, 'getItem').mockRejectedValueOnce(new Error('The keychain is locked'));
    expect((await launch()).user.token).toBeNull();
    expect((await launch()).user.token).toBe(TOKEN);
  });
});

describe('a damaged record', () => {
  // The first text is cut off and can't be parsed. The other three are valid JSON but not an
  // object with slices.
  test.each(['{"user": "{\\"id', 'null', '[]', '7'])('%s gives a clean start that stores again', async (record) => {
    // Slices with a record of their own are read apart from the root, so each record gets the same
    // damage.
    for (const key of ['root', 'accounts', 'recurring', 'device']) await AsyncStorage.setItem(`persist:${key}`, record);
    expect((await launch()).user.id).toBeNull();

    // This launch writes over the damaged records, and the next one shows that they can be read
    // again.
    await launch(signIn, setHasAddedAccounts(true));
    expect(await launch()).toMatchObject({ user: { id: '1' }, accounts: { hasAddedAccounts: true } });
  });

  test('is reported without its content', async () => {
    await AsyncStorage.setItem('persist:root', 'ada@example.com');
    await launch();
    // Jest compares errors by their message, so a message that quoted the record would not match.
    expect(captureException).toHaveBeenCalledWith(new Error('Failed to read the stored state'));
  });

  test('loses only the slices and fields of the wrong kind', async () => {
    // The name is a number where text is expected, and `other_info` is null where an object is, so
    // both keep their initial values. The id is taken, as its initial null accepts any kind. The
    // other two slices are no objects and fall back whole.
    await storeRoot({ user: { id: '1', name: 7, other_info: null }, persistentUi: null, flags: 'none' });
    expect(await launch()).toMatchObject({
      user: { id: '1', name: '', other_info: { is_employee: false } },
      persistentUi: INITIAL_UI,
      flags: { flags: {} },
    });
  });
});

describe('the restored interface state', () => {
  const filters = { dateRangeShortcut: 1 };
  const groups = { food: true };

  test.each([
    [{}, INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, {}],
    [{ version: 0 }, INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, {}],
    [{ version: 1 }, filters, {}],
    [{ version: 2 }, filters, groups],
  ])('is migrated from %j', async (marker, expectedFilters, expectedGroups) => {
    // Version 1 runs only the second migration, which empties the groups and keeps the filters.
    // Without a version, or from 0, both run; from 2, none. No migration touches `isPrivacyMode`,
    // so it must come through each time.
    const stored = { rapidTransactionReviewFilters: filters, collapsedBudgetGroups: groups, isPrivacyMode: true };
    const ui = await restoreUi(stored, marker);
    expect(ui.rapidTransactionReviewFilters).toEqual(expectedFilters);
    expect(ui.collapsedBudgetGroups).toEqual(expectedGroups);
    expect(ui.isPrivacyMode).toBe(true);
  });

  test('keeps a stored false, fills in what the record lacks and forgets a running refresh', async () => {
    const ui = await restoreUi({
      showGoalAdjustments: false,
      activeForceRefreshOperationId: 'operation',
      forceRefreshOrderedAccounts: [{ id: '1' }],
      forceRefreshRateLimitError: true,
    });
    // Only the stored false survives; the three refresh fields are back at their initial values.
    expect(ui).toEqual({ ...INITIAL_UI, showGoalAdjustments: false });
  });

  describe('of the assistant', () => {
    const midnight = DateTime.local(2024, 3, 31).toMillis();
    // One minute into the day. A thread opened a millisecond before midnight is then just 60,001
    // ms old and still ends, as the date decides and not the age.
    const now = midnight + 60_000;
    // The limit ends exactly now and is still kept; one millisecond earlier it counts as passed.
    const open = { threadId: 'thread', openedAt: midnight, scrollIndex: 3, rateLimitExpiresAt: now };

    // Gives `Date.now` back, which would otherwise stand still for later tests.
    afterEach(() => jest.restoreAllMocks());

    test.each([
      ['stays on the same day', open, open],
      [
        'loses a rate limit that has passed',
        { ...open, rateLimitExpiresAt: now - 1 },
        { ...open, rateLimitExpiresAt: null },
      ],
      ['ends with the day', { ...open, openedAt: midnight - 1 }, EMPTY_ASSISTANT_STATE],
      ['ends when its time is unreadable', { ...open, openedAt: 'soon' }, EMPTY_ASSISTANT_STATE],
    ])('%s', async (_name, assistantState, expected) => {
      // Set before the launch, because the age of the assistant's state is judged while the record
      // is restored.
      jest.spyOn(Date, 'now').mockReturnValue(now);
      expect((await restoreUi({ assistantState })).assistantState).toEqual(expected);
    });
  });
});
