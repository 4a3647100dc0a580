import { Linking } from 'react-native';

/** Calls the listener with the address that opened the app's present window, if any. */
export function readLaunchLink(listener: (url: string) => void) {
  Linking.getInitialURL().then(
    (url) => url && listener(url),
    () => {},
  );
}

/** Calls the listener with the address that launched the app, if any, and with each one that opens it later. */
export function onIncomingLink(listener: (url: string) => void) {
  Linking.addEventListener('url', ({ url }) => listener(url));
  readLaunchLink(listener);
}
