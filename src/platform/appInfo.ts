import Constants from 'expo-constants';

import { appVersion, isWeb, platformName } from './device';

export { appVersion };

/** The scheme of the links that open the app. */
export const appScheme = String(Constants.expoConfig?.scheme);

/** The app's id in Google's store. */
export const androidPackage = String(Constants.expoConfig?.extra?.androidPackage);

/** How the app names its platform to the backend and to analytics. */
export const clientPlatform = platformName;

/** A browser doesn't let a page set its "User-Agent". */
export const userAgentOverride = isWeb ? undefined : `Quorvan/${appVersion} (${platformName})`;
