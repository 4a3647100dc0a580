import NetInfo from '@react-native-community/netinfo';

/** Null stands for "not known yet". */
export interface NetworkState {
  type?: string | null;
  isConnected?: boolean | null;
  isInternetReachable?: boolean | null;
}

export function fetchNetworkState(): Promise<NetworkState> {
  return NetInfo.refresh();
}

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  return NetInfo.addEventListener(listener);
}
