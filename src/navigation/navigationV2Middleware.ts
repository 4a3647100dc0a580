import { Dimensions } from 'react-native';
import { withdrawAlerts } from '@/platform/alert';
import { setTopRouteName } from '@/state/navigation/slice';
import { getTheme } from '@/state/selectors';
import type { AppMiddleware } from '@/state/types';
import { logout } from '@/state/user/slice';
import { onLayerEvent } from './layer/events';
import { dropWaitingRequests } from './waitingRequests';
import { getShown } from './roots/shownRoot';
import { refreshCurrentRootTheme, updateNavigationRootIfNecessary } from './roots/updateNavigationRoot';
import { getRouteForName } from './routeRegistry';

/** Keeps the root in step with the state and the window, and `topRouteName` with the screen in front. */
export const navigationV2Middleware: AppMiddleware = ({ dispatch, getState }) => {
  Dimensions.addEventListener('change', () => updateNavigationRootIfNecessary(getTheme(getState())));
  onLayerEvent('willAppear', ({ componentName }) => {
    if (getRouteForName(componentName)) dispatch(setTopRouteName(componentName));
  });
  onLayerEvent('modalDismissed', () => dispatch(setTopRouteName('')));

  return (next) => (action) => {
    const themeBefore = getTheme(getState());
    const result = next(action);
    const theme = getTheme(getState());

    if (logout.match(action)) {
      dropWaitingRequests();
      // Those that wait behind a cover ask about the household that has just been left.
      if (getShown()?.cover) withdrawAlerts();
    }
    if (theme !== themeBefore) refreshCurrentRootTheme(theme);
    updateNavigationRootIfNecessary(theme);
    return result;
  };
};
