import type { NetworkState } from './netInfo';

const read = (): NetworkState => ({ isConnected: navigator.onLine, isInternetReachable: navigator.onLine });

export function fetchNetworkState(): Promise<NetworkState> {
  return Promise.resolve(read());
}

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const notify = () => listener(read());
  window.addEventListener('online', notify);
  window.addEventListener('offline', notify);
  return () => {
    window.removeEventListener('online', notify);
    window.removeEventListener('offline', notify);
  };
}
