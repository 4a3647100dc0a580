/*
 * Joins all slices into one reducer and decides what outlives a logout. At that action the state
 * is cut down to the listed slices before it reaches the combined reducer, and each slice whose
 * key is then missing starts from its initial state. Slices that are stored separately and must be
 * emptied get past this cut and reset themselves within their wrapper.
 */
import { combineReducers, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import { pick } from 'es-toolkit';

import { accountsPersistConfig, accountsReducer } from './accounts/slice';
import { analyticsReducer } from './analytics/slice';
import { appSettingsReducer } from './appSettings/slice';
import { appStateReducer } from './appState/slice';
import { clientReducer } from './client/slice';
import { dashboardReducer } from './dashboard/slice';
import { devicePersistConfig, deviceReducer } from './device/slice';
import { employeeReducer } from './employee/slice';
import { financeKitReducer } from './financeKit/slice';
import { flagsReducer } from './flags/slice';
import { investmentsReducer } from './investments/slice';
import { linkingReducer } from './linking/slice';
import { navigationReducer } from './navigation/slice';
import { netInfoReducer } from './netInfo/slice';
import { nonPersistentUiReducer } from './nonPersistentUi/slice';
import { persistSlice } from './persistence/persistSlice';
import { persistentUiReducer } from './persistentUi/slice';
import { recapReducer } from './recap/slice';
import { recurringPersistConfig, recurringReducer } from './recurring/slice';
import { registerReducer } from './register/slice';
import { rulesReducer } from './rules/slice';
import { statementsReducer } from './statements/slice';
import { logout, userReducer } from './user/slice';
import { widgetsReducer } from './widgets/slice';

/**
 * A slice named in neither list is reset at logout, so a new slice needs a choice here. The names
 * have to equal the keys in `combineSlices`.
 */
const KEPT_ON_LOGOUT = ['appSettings', 'device', 'flags', 'nonPersistentUi'] as const;

/** A slice with a record of its own resets itself, inside its wrapper, so that the reset is stored too. */
const RESET_INSIDE_WRAPPER = ['accounts', 'recurring'] as const;

/**
 * A reducer called with undefined falls back to its initial state. The logout action is still
 * passed on, so the inner reducer can respond to it as well.
 */
function resetOnLogout<State>(reducer: Reducer<State>): Reducer<State> {
  return (state, action) => reducer(logout.match(action) ? undefined : state, action);
}

/**
 * For the persisted slices that reset, `resetOnLogout` sits inside `persistSlice`. The other way
 * round, the wrapper itself would be handed undefined and not see an ordinary change to store.
 */
const combineSlices = () =>
  combineReducers({
    analytics: analyticsReducer,
    appSettings: appSettingsReducer,
    appState: appStateReducer,
    dashboard: dashboardReducer,
    device: persistSlice(devicePersistConfig, deviceReducer),
    employee: employeeReducer,
    investments: investmentsReducer,
    linking: linkingReducer,
    nonPersistentUi: nonPersistentUiReducer,
    persistentUi: persistentUiReducer,
    recurring: persistSlice(recurringPersistConfig, resetOnLogout(recurringReducer)),
    register: registerReducer,
    rules: rulesReducer,
    statements: statementsReducer,
    user: userReducer,
    widgets: widgetsReducer,
    netInfo: netInfoReducer,
    financeKit: financeKitReducer,
    navigation: navigationReducer,
    flags: flagsReducer,
    client: clientReducer,
    accounts: persistSlice(accountsPersistConfig, resetOnLogout(accountsReducer)),
    recap: recapReducer,
  });

/**
 * Inferred from the combined reducer, so a slice added there appears in the state type without
 * further work.
 */
export type SlicesState = ReturnType<ReturnType<typeof combineSlices>>;

/** One for each store: the persistence wrappers remember which store they write for. */
export function createRootReducer() {
  // Built once per call and outside the returned function, because the wrappers' memory has to
  // last from one action to the next.
  const reducer = combineSlices();
  // On the very first action the state is undefined, so there is nothing to pick from and it
  // passes through as it is.
  return (state: SlicesState | undefined, action: UnknownAction): SlicesState =>
    reducer(state && logout.match(action) ? pick(state, [...KEPT_ON_LOGOUT, ...RESET_INSIDE_WRAPPER]) : state, action);
}
