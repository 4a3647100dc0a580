import { isIOS } from '@/platform/device';
import { linkingOpenUrl } from './openURL';

/** Only iOS has an address for the inbox; elsewhere the mail app opens with an empty message. */
export const openMailApp = () => linkingOpenUrl(isIOS ? 'message://' : 'mailto:');

/** Starts a text message whose recipient is yet to be chosen. */
export const openMessagesApp = (body: string) =>
  linkingOpenUrl(`sms:${isIOS ? '&' : '?'}body=${encodeURIComponent(body)}`);

export const openAppleWalletApp = () => linkingOpenUrl('shoebox://');
