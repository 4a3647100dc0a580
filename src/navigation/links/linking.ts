import { onIncomingLink, readLaunchLink } from '@/platform/incomingLinks';
import { handleDeepLink } from './handleDeepLink';

/** Follows the link that launched the app and all that arrive later. Reporting one takes the stored token, so they wait for it. */
export function configureDeepLinking(storeRestored: Promise<void>) {
  onIncomingLink((url) => void storeRestored.then(() => handleDeepLink(url)));
}

/** Follows the link that opened the app again after its window was closed. No event tells of that one. */
export const followLaunchLink = () => readLaunchLink(handleDeepLink);
