import { Linking } from 'react-native';

/** Calls the listener with the address that launched the app, if any, and with each one that opens it later. */
export function onIncomingLink(listener: (url: string) => void) {
  Linking.addEventListener('url', ({ url }) => listener(url));
  Linking.getInitialURL().then(
    (url) => url && listener(url),
    () => {},
  );
}
