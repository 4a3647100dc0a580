/*
 * Watches for two actions, sends their analytics and passes every action on unchanged.
 */
import { OnboardingEventNames } from '@common/constants/analytics';

import { track, trackWithAppsFlyer } from '@/lib/analytics/analytics';

import { init } from '../appState/slice';
import type { AppMiddleware, AppThunk } from '../types';
import { login } from '../user/slice';
import { ignoreFailure } from './reportFailure';

/**
 * The verified event goes to both trackers, the signed-up one only to `track`.
 */
function trackUserSignedUpAndVerified(userId: string | null | undefined, email: string | undefined): void {
  track(OnboardingEventNames.SignedUpAndVerifiedMobile, { userId, email });
  track(OnboardingEventNames.VerifiedMobile, { userId, email });
  trackWithAppsFlyer(OnboardingEventNames.VerifiedMobile, { userId, email });
}

/**
 * A thunk, because the API client is reachable only through the store's extra argument.
 */
const logAppLoaded: AppThunk<Promise<unknown>> = (_dispatch, _getState, { api }) => api.user.logAppLoadedOnBackend();

/** Reports each launch and each finished sign-up. */
export const analyticsMiddleware: AppMiddleware =
  ({ dispatch }) =>
  (next) =>
  (action) => {
    if (login.match(action) && action.payload.signedUpAndVerified) {
      // Taken from the payload, since the reducers have not yet seen this login.
      trackUserSignedUpAndVerified(action.payload.external_id, action.payload.email);
    }
    // Not waited for, so a slow backend does not hold up the launch.
    if (init.match(action)) dispatch(logAppLoaded).catch(ignoreFailure);
    return next(action);
  };
