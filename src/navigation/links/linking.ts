import { onIncomingLink } from '@/platform/incomingLinks';
import { handleDeepLink } from './handleDeepLink';

/** Follows the link that launched the app and all that arrive later. */
export function configureDeepLinking() {
  onIncomingLink(handleDeepLink);
}
