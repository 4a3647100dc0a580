import { APPLICATION_BACKGROUNDED } from '@common/constants/analytics';

import { track } from '@/lib/analytics/analytics';
import { getSystemAppearance, onSystemAppearanceChange } from '@/platform/appearance';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';

import { appStateChanged, init, setAppState, setFatalErrorHasOccurred } from '../appState/slice';
import { setSystemUiTheme } from '../nonPersistentUi/slice';
import type { AppMiddleware } from '../types';

/** Follows the app between foreground and background, and the system between light and dark. */
export const appStateMiddleware: AppMiddleware = ({ dispatch }) => {
  onAppStateChange((status) => {
    // The lock first: what waits for the app's return may not show ahead of it.
    dispatch(appStateChanged(status));
    dispatch(setAppState(status));
    if (status === AppStateStatus.Background) track(APPLICATION_BACKGROUNDED);
    if (status === AppStateStatus.Active) dispatch(setSystemUiTheme(getSystemAppearance()));
  });
  onSystemAppearanceChange((scheme) => dispatch(setSystemUiTheme(scheme)));

  return (next) => (action) => {
    if (init.match(action)) {
      // Both were stored as the last run left them.
      dispatch(setAppState(AppStateStatus.Active));
      dispatch(setFatalErrorHasOccurred(false));
    }
    return next(action);
  };
};
