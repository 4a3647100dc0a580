import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { settings } from '@/lib/settings';
import { appScheme } from '@/platform/appInfo';
import { isIOS } from '@/platform/device';

export const COINBASE_SCOPES = [
  'wallet:accounts:read',
  'wallet:transactions:read',
  'wallet:deposits:read',
  'wallet:withdrawals:read',
  'wallet:buys:read',
  'wallet:sells:read',
  'wallet:addresses:read',
  'offline_access',
];
const COINBASE_IOS_MOBILE_REDIRECT_URI = `${appScheme}://coinbase`;
const COINBASE_ANDROID_MOBILE_REDIRECT_URI = `${settings.webAppUrl}/oauth`;
export const COINBASE_AUTH_URL = `${settings.coinbaseUrl}/oauth2/auth`;

const CLIENT_FLAG = 'feat-coinbase-new_oauth_client-web_mobile';

/** The app's public id at Coinbase. */
export const getCoinbaseClientId = () => settings.coinbaseClientId;

/** Where Coinbase returns to. The exchange of the code must name the same address. */
export const getCoinbaseRedirectUri = (iosRedirectUri?: string) =>
  isIOS ? iosRedirectUri || COINBASE_IOS_MOBILE_REDIRECT_URI : COINBASE_ANDROID_MOBILE_REDIRECT_URI;

/** A flag can move the app to another client at Coinbase. */
export function useCoinbaseClientConfig() {
  const { isOn, config, isSplitReady } = useFeatureFlag(CLIENT_FLAG, 'on');
  const { clientId, iosRedirectUri } = ((isOn && config) || {}) as { clientId?: string; iosRedirectUri?: string };
  return {
    clientId: clientId || getCoinbaseClientId(),
    iosRedirectUri: iosRedirectUri || COINBASE_IOS_MOBILE_REDIRECT_URI,
    isReady: isSplitReady,
  };
}
