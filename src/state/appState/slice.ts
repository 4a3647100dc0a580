/*
 * Holds whether the app is in front, locked or broken, and which navigation root it shows. The
 * middlewares turn `init` and `appStateChanged` into the setters here, and the setters alone
 * change this slice. An action that is merely announced therefore leaves the state as it was.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import { AppStateStatus } from '@/platform/appState';

export const NavigationLayoutIdentifier = {
  DrawerWithTabs: 'DrawerWithTabs',
  SplitView: 'SplitView',
  Error: 'Error',
  Offline: 'Offline',
  LocalAuth: 'LocalAuth',
  LoggedOut: 'LoggedOut',
} as const;
export type NavigationLayoutIdentifier = (typeof NavigationLayoutIdentifier)[keyof typeof NavigationLayoutIdentifier];

interface AppStateState {
  appState: AppStateStatus;
  /** Stays set until the lock screen has been passed. */
  userNeedsToAuthenticateLocally: boolean;
  fatalErrorHasOccurred: boolean;
  /**
   * Undefined until a root is first set, so a comparison with one layout is false before that.
   */
  navigationRootIdentifier?: NavigationLayoutIdentifier;
}

const INITIAL_STATE: AppStateState = {
  appState: AppStateStatus.Active,
  userNeedsToAuthenticateLocally: false,
  fatalErrorHasOccurred: false,
};

/** Dispatched once, when the stored state is back. No slice handles it; the middlewares do. */
export const init = createAction('APP/INIT');
/** The platform moved the app. Unlike `setAppState`, this is not dispatched at launch. */
export const appStateChanged = createAction<AppStateStatus>('APP/STATE_CHANGED');
/**
 * Only records the status. It is also dispatched at launch, with `Active`, to replace a status
 * stored by the last run.
 */
export const setAppState = createAction<AppStateStatus>('APP_STATE/SET_APP_STATE');
/**
 * The lock's middleware dispatches this with true before it passes on the action that caused it,
 * so the reducers handle that action with the lock already set.
 */
export const setUserNeedsToAuthenticateLocally = createAction<boolean>(
  'APP_STATE/SET_USER_NEEDS_TO_AUTHENTICATE_LOCALLY',
);
export const setFatalErrorHasOccurred = createAction<boolean>('APP_STATE/SET_FATAL_ERROR_HAS_OCCURRED');
export const setNavigationRootIdentifier = createAction<NavigationLayoutIdentifier>(
  'APP_STATE/SET_NAVIGATION_ROOT_IDENTIFIER',
);

export const appStateReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setAppState, (state, { payload }) => {
      state.appState = payload;
    })
    .addCase(setUserNeedsToAuthenticateLocally, (state, { payload }) => {
      state.userNeedsToAuthenticateLocally = payload;
    })
    .addCase(setFatalErrorHasOccurred, (state, { payload }) => {
      state.fatalErrorHasOccurred = payload;
    })
    .addCase(setNavigationRootIdentifier, (state, { payload }) => {
      state.navigationRootIdentifier = payload;
    });
});
