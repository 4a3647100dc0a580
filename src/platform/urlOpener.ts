import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

/** Hands an address to the system; rejects when nothing can open it. */
export async function openWithSystem(url: string) {
  await Linking.openURL(url);
}

export async function openInAppBrowser(url: string) {
  await openBrowserAsync(url);
}
