import { AppStateStatus } from '@/platform/appState';
import { fetchNetworkState, onNetworkChange } from '@/platform/netInfo';

import { getAppState } from '../appState/selectors';
import { appStateChanged, init } from '../appState/slice';
import { setNetInfo } from '../netInfo/slice';
import type { AppMiddleware } from '../types';
import { reportFailure } from './reportFailure';

/** Keeps the network's state in the store. */
export const netInfoMiddleware: AppMiddleware = ({ dispatch, getState }) => {
  onNetworkChange((network) => {
    // The system cuts a background app's connection freely; that must not tear down the open screens.
    const isActive = getAppState(getState()) === AppStateStatus.Active;
    if (isActive || (network.isConnected && network.isInternetReachable)) dispatch(setNetInfo(network));
  });

  return (next) => (action) => {
    if (init.match(action) || (appStateChanged.match(action) && action.payload === AppStateStatus.Active)) {
      fetchNetworkState()
        .then((network) => dispatch(setNetInfo(network)))
        .catch(reportFailure('Failed to read the network state'));
    }
    return next(action);
  };
};
