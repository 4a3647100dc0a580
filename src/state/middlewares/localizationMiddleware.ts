/*
 * Once an init or a login has gone through, sends the device's time zone to the server for a
 * signed-in user who has none.
 */
import { getDeviceTimeZone } from '@/platform/localization';

import { init } from '../appState/slice';
import type { AppMiddleware } from '../types';
import { getUserIsLoggedIn, getUserTimezone } from '../user/selectors';
import { login } from '../user/slice';
import { updateUserAction } from '../user/thunks';
import { ignoreFailure } from './reportFailure';

/** Gives a user who has no time zone the device's. */
export const localizationMiddleware: AppMiddleware =
  ({ dispatch, getState }) =>
  (next) =>
  (action) => {
    // Goes first, so that the checks below read the state the action has produced. Asked before
    // it, the selectors would still see the signed-out user during a login.
    const result = next(action);
    if ((init.match(action) || login.match(action)) && getUserIsLoggedIn(getState()) && !getUserTimezone(getState())) {
      dispatch(updateUserAction({ timezone: getDeviceTimeZone() })).catch(ignoreFailure);
    }
    return result;
  };
