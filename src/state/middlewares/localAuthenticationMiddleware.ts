import { biometrics } from '@/lib/auth/biometrics';
import { AppStateStatus } from '@/platform/appState';
import { takeAwaitedTrip } from '@/platform/awaitedAnswer';
import { setContentProtected } from '@/platform/screenshots';

import { getIsLocalAuthenticationEnabled } from '../appSettings/selectors';
import { appStateChanged, init, setUserNeedsToAuthenticateLocally } from '../appState/slice';
import { setHasFaceId, setHasTouchId } from '../device/slice';
import { getForceShowLoggedOutNavigator, getIsBiometricSetupInProgress } from '../register/selectors';
import type { AppMiddleware, RootState } from '../types';
import { reportFailure } from './reportFailure';

const LONGEST_AWAITED_TRIP_MS = 5 * 60_000;

/** Signing up and setting up biometrics send people out of the app on purpose. */
const isExempt = (state: RootState) => getForceShowLoggedOutNavigator(state) || getIsBiometricSetupInProgress(state);

/**
 * The app lock: requested at launch and the moment the app goes to the background. Only a trip that answers a question of
 * the app's own has a period of grace, so that a photo doesn't cost the form it was taken for.
 */
export const localAuthenticationMiddleware: AppMiddleware = ({ dispatch, getState }) => {
  const readKinds = () =>
    biometrics
      .getKinds()
      .then((kinds) => kinds.forEach((kind) => dispatch(kind === 'face' ? setHasFaceId(true) : setHasTouchId(true))))
      .catch(reportFailure('Failed to read the biometric hardware'));

  let leftForAnswerAt: number | undefined;

  function shouldLock(action: unknown): boolean {
    if (!getIsLocalAuthenticationEnabled(getState())) return false;
    if (init.match(action)) return true;
    if (!appStateChanged.match(action)) return false;

    if (action.payload === AppStateStatus.Background) {
      const isAwaited = takeAwaitedTrip();
      if (isExempt(getState())) return false;
      if (isAwaited) leftForAnswerAt = Date.now();
      return !isAwaited;
    }
    if (leftForAnswerAt === undefined) return false;
    const away = Date.now() - leftForAnswerAt;
    leftForAnswerAt = undefined;
    // Someone else may have set the clock back.
    return away < 0 || away > LONGEST_AWAITED_TRIP_MS;
  }

  let isContentProtected = false;

  return (next) => (action) => {
    if (shouldLock(action)) dispatch(setUserNeedsToAuthenticateLocally(true));
    const result = next(action);
    if (init.match(action)) void readKinds();
    if (getIsLocalAuthenticationEnabled(getState()) !== isContentProtected) {
      isContentProtected = !isContentProtected;
      setContentProtected(isContentProtected).catch(reportFailure('Failed to update the content protection'));
    }
    return result;
  };
};
