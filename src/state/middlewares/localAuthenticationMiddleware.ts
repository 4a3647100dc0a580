import { biometrics } from '@/lib/auth/biometrics';
import { withdrawAlerts } from '@/platform/alert';
import { AppStateStatus } from '@/platform/appState';
import { setContentProtected } from '@/platform/screenshots';

import { getIsLocalAuthenticationEnabled } from '../appSettings/selectors';
import { getUserNeedsToAuthenticateLocally } from '../appState/selectors';
import { appStateChanged, init, setUserNeedsToAuthenticateLocally } from '../appState/slice';
import { setHasFaceId, setHasTouchId } from '../device/slice';
import { getForceShowLoggedOutNavigator, getIsBiometricSetupInProgress } from '../register/selectors';
import type { AppMiddleware, RootState } from '../types';
import { getUserIsLoggedIn } from '../user/selectors';
import { reportFailure } from './reportFailure';

function shouldLock(action: unknown, state: RootState): boolean {
  if (!getIsLocalAuthenticationEnabled(state)) return false;
  if (init.match(action)) return true;
  const wentToBackground = appStateChanged.match(action) && action.payload === AppStateStatus.Background;
  // Signing up and setting up biometrics send people out of the app on purpose.
  return wentToBackground && !getForceShowLoggedOutNavigator(state) && !getIsBiometricSetupInProgress(state);
}

/** The app lock: requested at launch and the moment the app goes to the background, without a grace period. */
export const localAuthenticationMiddleware: AppMiddleware = ({ dispatch, getState }) => {
  const readKinds = () =>
    biometrics
      .getKinds()
      .then((kinds) => kinds.forEach((kind) => dispatch(kind === 'face' ? setHasFaceId(true) : setHasTouchId(true))))
      .catch(reportFailure('Failed to read the biometric hardware'));

  function lock() {
    // An open "Delete?" must not be answered from the lock screen. Once it stands, the alerts are its own.
    if (getUserIsLoggedIn(getState()) && !getUserNeedsToAuthenticateLocally(getState())) withdrawAlerts();
    dispatch(setUserNeedsToAuthenticateLocally(true));
  }

  let isContentProtected = false;

  return (next) => (action) => {
    if (shouldLock(action, getState())) lock();
    const result = next(action);
    if (init.match(action)) void readKinds();
    if (getIsLocalAuthenticationEnabled(getState()) !== isContentProtected) {
      isContentProtected = !isContentProtected;
      setContentProtected(isContentProtected).catch(reportFailure('Failed to update the content protection'));
    }
    return result;
  };
};
