import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import { isAndroid } from './device';

/** Null stands for "not known yet". */
export interface NetworkState {
  type?: string | null;
  isConnected?: boolean | null;
  isInternetReachable?: boolean | null;
}

// Or else, on iOS, the library asks a server of Google's every minute.
NetInfo.configure({ reachabilityShouldRun: () => false });

/** Only Android itself knows whether a network leads to the internet. */
const toNetworkState = ({ type, isConnected, isInternetReachable }: NetInfoState): NetworkState => ({
  type,
  isConnected,
  isInternetReachable: isAndroid ? isInternetReachable : isConnected,
});

export const fetchNetworkState = async () => toNetworkState(await NetInfo.refresh());

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  return NetInfo.addEventListener((state) => listener(toNetworkState(state)));
}
