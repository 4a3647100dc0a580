import { appVersion, isWeb, platformName } from './device';

export { appVersion };

/** How the app names its platform to the backend and to analytics. */
export const clientPlatform = platformName;

/** A browser doesn't let a page set its "User-Agent". */
export const userAgentOverride = isWeb ? undefined : `Quorvan/${appVersion} (${platformName})`;
