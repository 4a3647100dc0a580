import { getHouseholdServerUrl } from './householdServer';
import type { NetworkState } from './netInfo';

const LOOK_AGAIN_MS = 5000;

const doesServerAnswer = () =>
  fetch(process.env.EXPO_PUBLIC_API_URL || getHouseholdServerUrl(), {
    method: 'HEAD',
    mode: 'no-cors',
    cache: 'no-store',
    signal: AbortSignal.timeout(LOOK_AGAIN_MS),
  }).then(
    () => true,
    () => false,
  );

/** A browser that calls itself offline may still reach a server on its own machine, as on a train. */
export async function fetchNetworkState(): Promise<NetworkState> {
  // The connection may be back by the time that the server hasn't answered.
  const isConnected = navigator.onLine || (await doesServerAnswer()) || navigator.onLine;
  return { isConnected, isInternetReachable: isConnected };
}

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;

  async function notify() {
    const state = await fetchNetworkState();
    if (isOver) return;
    listener(state);
    clearTimeout(timer);
    // The browser says nothing when a server that it reaches all the same starts or ends. The first request may also have
    // got through while the line was going down.
    if (!navigator.onLine) timer = setTimeout(() => void notify(), LOOK_AGAIN_MS);
  }

  const onEvent = () => void notify();
  window.addEventListener('online', onEvent);
  window.addEventListener('offline', onEvent);
  if (!navigator.onLine) onEvent();
  return () => {
    isOver = true;
    clearTimeout(timer);
    window.removeEventListener('online', onEvent);
    window.removeEventListener('offline', onEvent);
  };
}
