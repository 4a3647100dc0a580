import Constants from 'expo-constants';
import { Dimensions, Platform } from 'react-native';
import { hasTabletScreen } from './tablet';

/** Every iPhone without a home button is at least this many points tall. */
const NOTCHED_IPHONE_MIN_HEIGHT = 780;
const FIRST_IOS_WITH_LIQUID_GLASS = 26;

export const isIOS = Platform.OS === 'ios';
export const isAndroid = Platform.OS === 'android';
export const isWeb = Platform.OS === 'web';
export const isIpad = Platform.OS === 'ios' && Platform.isPad;
export const isTablet = isIpad || hasTabletScreen;

/** Whether the system draws translucent bars, behind which the content may run. */
export const isLiquidGlassSupported = isIOS && parseInt(String(Platform.Version), 10) >= FIRST_IOS_WITH_LIQUID_GLASS;

/** "ios", "android" or "web". */
export const platformName = Platform.OS;

/** The app's semantic version, such as "1.4.0". */
export const appVersion = Constants.expoConfig?.version ?? '0.0.0';

export function isIPhoneWithNotch(): boolean {
  const { width, height } = Dimensions.get('screen');
  return isIOS && !isIpad && Math.max(width, height) >= NOTCHED_IPHONE_MIN_HEIGHT;
}
