/*
 * Fetches the user when the app starts with someone logged in.
 */
import { init } from '../appState/slice';
import type { AppMiddleware } from '../types';
import { getUserIsLoggedIn } from '../user/selectors';
import { fetchUserAction } from '../user/thunks';
import { ignoreFailure } from './reportFailure';

/** Refreshes the stored user at launch. */
export const appInitializationMiddleware: AppMiddleware =
  ({ dispatch, getState }) =>
  (next) =>
  (action) => {
    // The action goes through first, so the check below reads the state that `init` leaves behind.
    // The fetch is not waited for.
    const result = next(action);
    if (init.match(action) && getUserIsLoggedIn(getState())) dispatch(fetchUserAction()).catch(ignoreFailure);
    return result;
  };
