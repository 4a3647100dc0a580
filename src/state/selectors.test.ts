/*
 * Checks selectors against real stores: most tests build a state from a few preset fields, or
 * dispatch actions, and then compare what the selectors return. Besides plain values they check
 * identity, since memoized selectors must hand back the same record while their inputs are
 * unchanged. Tests that depend on today's date freeze the clock.
 */
import { createTestStore } from '@test/createTestStore';

import { settings } from '@/lib/settings';

import { getActAsUserExternalId, getApiUrl, getBackendEndpoint, getEnvMap } from './appSettings/selectors';
import { setActAsUserId } from './appSettings/slice';
import { getShouldPromptLocalAuth } from './appState/selectors';
import {
  getInvestmentActiveFilterCount,
  getInvestmentFiltersForHistoricalPerformanceInput,
  getInvestmentFiltersForPortfolioInput,
} from './investments/selectors';
import { getIsConnectedToInternet } from './netInfo/selectors';
import { setNetInfo } from './netInfo/slice';
import { getProfitLossExpanded } from './persistentUi/selectors';
import { setUiThemePreference, toggleProfitLossExpansion } from './persistentUi/slice';
import { getRecurringActiveFilterCount, getRecurringFiltersForQueryInput } from './recurring/selectors';
import { getEditingRuleErrors, getEditingRuleIsValid } from './rules/selectors';
import { setEditingRule } from './rules/slice';
import { getSplitAttributes, getTheme } from './selectors';
import { getEffectiveIsEmployee, getUserDisplayName } from './user/selectors';
import { login } from './user/slice';

/**
 * For tests that need a single state and dispatch nothing; the others keep the store to read it
 * again after an action.
 */
const stateWith = (...args: Parameters<typeof createTestStore>) => createTestStore(...args).getState();

describe('app settings', () => {
  // Columns are the preset settings, the API address in use and the chosen endpoint. With no
  // environment chosen, the address comes from the app's settings. The custom row shows that a
  // trailing slash is dropped from both results.
  test.each([
    [{}, settings.apiUrl, ''],
    [{ environment: 'local' }, 'http://127.0.0.1:8000', 'http://127.0.0.1:8000'],
    [{ environment: 'custom', customBackendEndpoint: 'https://a.test/' }, 'https://a.test', 'https://a.test'],
    [{ environment: 'custom' }, '', ''],
  ] as const)('%j talks to "%s"', (appSettings, apiUrl, endpoint) => {
    const state = stateWith({ appSettings });
    expect([getApiUrl(state), getBackendEndpoint(state)]).toEqual([apiUrl, endpoint]);
    // Called without a state, `getEnvMap` gives the defaults, so this proves that the address is
    // the one entry that differs.
    expect(getEnvMap(state)).toEqual({ ...getEnvMap(), API_URL: apiUrl });
  });

  test("acting as someone else drops the previous user's external id", () => {
    const store = createTestStore({ appSettings: { actAsUserId: '1', actAsUserExternalId: 'one' } });
    // The stored external id 'one' belongs to user '1'. Keeping it would pair user '2' with
    // somebody else's id.
    store.dispatch(setActAsUserId('2'));
    expect(getActAsUserExternalId(store.getState())).toBeUndefined();
  });
});

test('a requested lock is due only once someone is signed in', () => {
  const store = createTestStore({ appState: { userNeedsToAuthenticateLocally: true } });
  // The request for a lock is already in the state, but no user id is. The log-in below adds an id
  // and nothing else, which is enough to make the prompt due.
  expect(getShouldPromptLocalAuth(store.getState())).toBe(false);
  store.dispatch(login({ id: '1' }));
  expect(getShouldPromptLocalAuth(store.getState())).toBe(true);
});

// Only an explicit false for `isConnected` counts as offline. An unknown state (null) passes as
// connected, and `isInternetReachable` does not sway the result in either direction.
test.each([
  [{ isConnected: null }, true],
  [{ isConnected: true, isInternetReachable: false }, true],
  [{ isConnected: false, isInternetReachable: true }, false],
])('the network %j counts as connected: %s', (network, isConnected) => {
  const store = createTestStore();
  store.dispatch(setNetInfo(network));
  expect(getIsConnectedToInternet(store.getState())).toBe(isConnected);
});

// A stored display name wins over the full name. Without one, 'Ada Byron' is split at the space
// and gives 'Ada'.
test.each([
  [{ name: 'Ada Byron', display_name: 'Addie' }, 'Addie'],
  [{ name: 'Ada Byron', display_name: '' }, ''],
  [{ name: 'Ada Byron' }, 'Ada'],
])('%j is called "%s"', (user, name) => {
  expect(getUserDisplayName(stateWith({ user }))).toBe(name);
});

test('the theme follows the system until one is chosen, and stays the same record until it changes', () => {
  const store = createTestStore({ nonPersistentUi: { systemUiTheme: 'dark' } });
  const theme = getTheme(store.getState());
  expect(theme.uiTheme).toBe('dark');
  store.dispatch(setUiThemePreference('dark'));
  // Compares identity, not content. The preference went from unset to 'dark', but the resolved
  // theme was 'dark' already, so the memoized selector must not build a new record.
  expect(getTheme(store.getState())).toBe(theme);
  store.dispatch(setUiThemePreference('light'));
  expect(getTheme(store.getState()).uiTheme).toBe('light');
});

test.each([false, true])('with "view as a regular user" %s, flags and checks agree', (viewAsRegularUser) => {
  const state = stateWith({
    user: {
      other_info: { is_employee: true, is_superuser: false },
      split_attributes: { platform: 'own', is_employee: true },
    },
    employee: { viewAsRegularUser },
  });
  // The user's own 'own' wins over the device's 'mobile' for `platform`, while `mobilePlatform`
  // comes from the device because the user has none. `is_employee` is true in the user's
  // attributes, so a false here can come only from the view setting.
  expect(getSplitAttributes(state)).toMatchObject({
    platform: 'own',
    mobilePlatform: 'ios',
    is_employee: !viewAsRegularUser,
  });
  expect(getEffectiveIsEmployee(state)).toBe(!viewAsRegularUser);
});

// Columns are scope, key, path in the expanded map and the value after one toggle. False there
// means that the entry starts out expanded, as the first three do; income entities and category
// groups start out collapsed.
test.each([
  ['section', 'totalIncome', 'totalIncome', false],
  ['businessEntity', 'a', 'businessEntities.a', false],
  ['businessEntityExpenses', 'a', 'businessEntityExpenses.a', false],
  ['businessEntityIncome', 'a', 'businessEntityIncome.a', true],
  ['categoryGroup', 'a', 'categoryGroups.a', true],
] as const)('a profit-and-loss %s toggles away from its default and back', (scope, key, path, afterFirstToggle) => {
  const store = createTestStore();
  // The second pass toggles the same key again and expects the starting value back.
  for (const isExpanded of [afterFirstToggle, !afterFirstToggle]) {
    store.dispatch(toggleProfitLossExpansion({ scope, key }));
    expect(getProfitLossExpanded(store.getState())).toHaveProperty(path, isExpanded);
  }
});

describe('filters', () => {
  const accounts = [{ value: 'a' }, { value: 'b' }];

  // Restores the real clock even after a failed test, so that a frozen date does not leak into the
  // next one.
  afterEach(() => jest.useRealTimers());

  test('of the investments screen become query input and a count', () => {
    // Months count from zero in `Date`, so this is 31 March 2024. February has no 31st, and the
    // range expected below starts on its last day, the 29th, instead of spilling over into March.
    jest.useFakeTimers({ now: new Date(2024, 2, 31) });
    const filters = { accounts, selectedBenchmark: { value: 'index', label: 'Index' }, dateRangeShortcut: 1 };
    const state = stateWith({ investments: { filters } });
    expect(getInvestmentFiltersForPortfolioInput(state)).toEqual({ accountIds: ['a', 'b'] });
    // The benchmark's value becomes the security id. The match is on the whole object, so account
    // ids appearing here would fail the test.
    expect(getInvestmentFiltersForHistoricalPerformanceInput(state)).toEqual({
      securityIds: ['index'],
      startDate: '2024-02-29',
      endDate: '2024-03-31',
    });
    expect(getInvestmentActiveFilterCount(state)).toBe(3);
    expect(getInvestmentActiveFilterCount(stateWith())).toBe(0);
  });

  test('of the investments screen end today, also when nothing but the day has changed', () => {
    // One minute before midnight, so that the later jump to 1 April crosses a day with the state
    // untouched.
    jest.useFakeTimers({ now: new Date(2024, 2, 31, 23, 59) });
    const state = stateWith();
    const evening = getInvestmentFiltersForHistoricalPerformanceInput(state);
    // Within the same day the second call must return the very same object, or each read would
    // look like new query input.
    expect(getInvestmentFiltersForHistoricalPerformanceInput(state)).toBe(evening);

    // The state is still the same object. A result cached on the state alone would go on ending on
    // 31 March.
    jest.setSystemTime(new Date(2024, 3, 1));
    expect(getInvestmentFiltersForHistoricalPerformanceInput(state)).toMatchObject({
      startDate: '2024-01-01',
      endDate: '2024-04-01',
    });
  });

  test('of the recurring screen leave empty lists out', () => {
    const state = stateWith({ recurring: { filters: { accounts, frequencies: [], categories: [{ value: 'c' }] } } });
    expect(getRecurringFiltersForQueryInput(state)).toEqual({ accounts: ['a', 'b'], categories: ['c'] });
    // Values are counted, not fields: two accounts, no frequency and one category make 2 + 0 + 1 =
    // 3.
    expect(getRecurringActiveFilterCount(state)).toBe(3);
  });
});

test('the rule being edited carries every missing value until it is corrected', () => {
  const store = createTestStore();
  const contains = (value: string) => ({ operator: 'contains', value });
  // A new store holds no rule, and that must not pass as a valid one.
  expect(getEditingRuleIsValid(store.getState())).toBe(false);

  // Each part lacks something: the second merchant criterion is just a space, 'between' has a
  // lower bound of 0 but no upper one, and the list of tags is empty.
  store.dispatch(
    setEditingRule({
      merchantNameCriteria: [contains('Cafe'), contains(' ')],
      amountCriteria: { isExpense: true, operator: 'between', valueRange: { lower: 0 } },
      addTagsAction: [],
    }),
  );
  expect(getEditingRuleIsValid(store.getState())).toBe(false);
  // All three errors are expected at once, so validation must not stop at the first. One blank
  // criterion is enough to fail the merchant part, although 'Cafe' beside it is fine.
  expect(getEditingRuleErrors(store.getState())).toEqual({
    merchantNameCriteria: 'Value required',
    amountCriteria: 'Value required',
    addTagsAction: 'Value required',
  });

  // Setting a rule replaces the former one, so the amount and tag parts are gone along with their
  // errors.
  store.dispatch(setEditingRule({ merchantNameCriteria: [contains('Cafe')], setHideFromReportsAction: true }));
  expect(getEditingRuleIsValid(store.getState())).toBe(true);
});
