/*
 * Reads the app's life cycle, its lock and its navigation root from the store.
 */
import type { RootState } from '../types';
import { getUserIsLoggedIn } from '../user/selectors';
import { NavigationLayoutIdentifier } from './slice';

export const getAppState = (state: RootState) => state.appState.appState;
export const getUserNeedsToAuthenticateLocally = (state: RootState) => state.appState.userNeedsToAuthenticateLocally;
export const getFatalErrorHasOccurred = (state: RootState) => state.appState.fatalErrorHasOccurred;
export const getNavigationRootIdentifier = (state: RootState) => state.appState.navigationRootIdentifier;

export const getIsIpadSplitView = (state: RootState) =>
  getNavigationRootIdentifier(state) === NavigationLayoutIdentifier.SplitView;

/**
 * A pending lock counts only for a logged-in user; without one the flag stays set but prompts
 * nothing.
 */
export const getShouldPromptLocalAuth = (state: RootState) =>
  getUserNeedsToAuthenticateLocally(state) && getUserIsLoggedIn(state);

/**
 * Also false while `_persist` is absent, so callers get a boolean from the start.
 */
export const getIsStoreRehydrated = (state: RootState) => state._persist?.rehydrated ?? false;
