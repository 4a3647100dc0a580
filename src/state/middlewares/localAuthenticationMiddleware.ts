import { biometrics } from '@/lib/auth/biometrics';
import { AppStateStatus } from '@/platform/appState';
import { setContentProtected } from '@/platform/screenshots';

import { getIsLocalAuthenticationEnabled } from '../appSettings/selectors';
import { toggleLocalAuthenticationEnabled } from '../appSettings/slice';
import { appStateChanged, init, setUserNeedsToAuthenticateLocally } from '../appState/slice';
import { setHasFaceId, setHasTouchId } from '../device/slice';
import { getForceShowLoggedOutNavigator, getIsBiometricSetupInProgress } from '../register/selectors';
import type { AppMiddleware, RootState } from '../types';
import { reportFailure } from './reportFailure';

/** Signing up and setting up biometrics send people out of the app on purpose. */
const isExempt = (state: RootState) => getForceShowLoggedOutNavigator(state) || getIsBiometricSetupInProgress(state);

/**
 * The app lock: requested at launch and the moment the app goes to the background. A trip to the camera or a bank's page
 * is no exception, since the lock lies over what is open and keeps it.
 */
export const localAuthenticationMiddleware: AppMiddleware = ({ dispatch, getState }) => {
  const readKinds = () =>
    biometrics
      .getKinds()
      .then((kinds) => kinds.forEach((kind) => dispatch(kind === 'face' ? setHasFaceId(true) : setHasTouchId(true))))
      .catch(reportFailure('Failed to read the biometric hardware'));

  function shouldLock(action: unknown): boolean {
    if (!getIsLocalAuthenticationEnabled(getState())) return false;
    if (init.match(action)) return true;
    return appStateChanged.match(action) && action.payload === AppStateStatus.Background && !isExempt(getState());
  }

  /** Android hides a screen, not the app: a process that a widget started has none yet, and a return may make a new one. */
  function shouldProtectContent(action: unknown): boolean {
    const mayHaveNewScreen =
      init.match(action) || (appStateChanged.match(action) && action.payload === AppStateStatus.Active);
    return mayHaveNewScreen && getIsLocalAuthenticationEnabled(getState());
  }

  return (next) => (action) => {
    if (shouldLock(action)) dispatch(setUserNeedsToAuthenticateLocally(true));
    const result = next(action);
    if (init.match(action)) void readKinds();
    if (toggleLocalAuthenticationEnabled.match(action) || shouldProtectContent(action)) {
      setContentProtected(getIsLocalAuthenticationEnabled(getState())).catch(
        reportFailure('Failed to update the content protection'),
      );
    }
    return result;
  };
};
