/*
 * Builds the outside addresses that the app opens, from the configured site domain and a few fixed
 * sites. `orServerPage` pairs an address with a second one, which may be a bare path that
 * `openURL` completes. The constants and the record are put together once, when the module loads,
 * so they keep the settings of that moment.
 */
import { HELP_CENTER_URL, orServerPage, PRIVACY_POLICY_URL, TERMS_OF_USE_URL } from '@common/constants/urls';
import { settings } from '@/lib/settings';
import { androidPackage } from '@/platform/appInfo';
import { isAndroid, isIOS } from '@/platform/device';

type UserFacingHost = 'landing' | 'app' | 'static' | 'status' | 'help' | 'updates';

/**
 * The landing page has the bare domain and the other keys are subdomains: with `example.com`,
 * "help" gives `help.example.com`.
 */
export const getUserFacingHost = (key: UserFacingHost) =>
  key === 'landing' ? settings.siteDomain : `${key}.${settings.siteDomain}`;

export function getUserFacingUrl(key: UserFacingHost, path = '') {
  // An empty path gets no slash, so the landing address has none at its end and paths can be
  // appended to it.
  const separator = path && !path.startsWith('/') ? '/' : '';
  return `https://${getUserFacingHost(key)}${separator}${path}`;
}

/**
 * `openURL` matches by prefix, so pages below this address also go to the system browser.
 */
export const MARKETING_WEBSITE_URL = getUserFacingUrl('landing');
export const APP_SECURITY_SETTINGS_URL = orServerPage(
  getUserFacingUrl('app', '/settings/security'),
  '/settings/security',
);

/**
 * The path is appended as it stands, so it must begin with a slash.
 */
const marketingPage = (path: string) => orServerPage(`${MARKETING_WEBSITE_URL}${path}`, '/about/help');

/** Where they begin with a slash, `openURL` completes them. */
export const externalUrls = {
  downloadQuorvan: orServerPage(`${MARKETING_WEBSITE_URL}/download`, settings.webAppUrl),
  iosApp: `https://apps.apple.com/us/app/quorvan/id${settings.appStoreId}`,
  androidApp: `https://play.google.com/store/apps/details?id=${androidPackage}`,
  termsOfUse: TERMS_OF_USE_URL,
  privacyPolicy: PRIVACY_POLICY_URL,
  whatsNew: marketingPage('/whats-new'),
  featureRequestPortal: settings.featureRequestsUrl || HELP_CENTER_URL,
  helpDesk: HELP_CENTER_URL,
  appleCardHelpArticle: orServerPage(`${HELP_CENTER_URL}/articles/${settings.appleCardArticleId}`, '/about/help'),
  householdMembers: getUserFacingUrl('app', '/settings/members'),
  contactSupport: getUserFacingUrl('app', '/settings/contact-support'),
  quorvanAdvisorProgram: orServerPage(`${MARKETING_WEBSITE_URL}/advisors`, '/about/help#advisors'),
  migrateFromMintToQuorvanGuide: settings.migrationGuideUrl || HELP_CENTER_URL,
  googlePrivacyPolicy: 'https://policies.google.com/privacy',
  googleTerms: 'https://policies.google.com/terms',
};

export const useExternalUrls = () => externalUrls;

export function getDownloadLinkForCurrentPlatform() {
  if (isIOS) return externalUrls.iosApp;
  return isAndroid ? externalUrls.androidApp : externalUrls.downloadQuorvan;
}
