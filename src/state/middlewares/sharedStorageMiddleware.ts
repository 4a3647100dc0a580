/*
 * Builds a small record from the state before and after each action, and writes it to the shared
 * storage as JSON when a field differs.
 */
import { shallowEqual } from 'react-redux';

import { setSharedRecord } from '@/platform/sharedStorage';

import { getApiUrl } from '../appSettings/selectors';
import { getUiThemePreference } from '../persistentUi/selectors';
import type { AppMiddleware, RootState } from '../types';
import { getUserToken } from '../user/selectors';
import { getBudgetingSystem } from '../widgets/selectors';
import { reportFailure } from './reportFailure';

/**
 * A new object each time, so only a comparison field by field can find two of them equal. A
 * selector that built a new object at each call would cause a write for every action.
 */
const getSharedRecord = (state: RootState) => ({
  userAuthToken: getUserToken(state),
  apiUrl: getApiUrl(state),
  themePreference: getUiThemePreference(state),
  budgetingSystem: getBudgetingSystem(state),
});

/** Mirrors what the home-screen widgets need to reach the server as this user and to look like the app. */
export const sharedStorageMiddleware: AppMiddleware =
  ({ getState }) =>
  (next) =>
  (action) => {
    const before = getSharedRecord(getState());
    const result = next(action);
    const after = getSharedRecord(getState());
    if (!shallowEqual(before, after)) {
      // Not awaited: the action's result returns at once, and a failed write is only reported.
      setSharedRecord(JSON.stringify(after)).catch(reportFailure('Failed to update shared storage'));
    }
    return result;
  };
