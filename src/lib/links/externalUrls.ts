import { PRIVACY_POLICY_URL, TERMS_OF_USE_URL } from '@common/constants/urls';
import { settings } from '@/lib/settings';
import { isAndroid, isIOS } from '@/platform/device';

type UserFacingHost = 'landing' | 'app' | 'static' | 'status' | 'help' | 'updates';

export const getUserFacingHost = (key: UserFacingHost) =>
  key === 'landing' ? settings.siteDomain : `${key}.${settings.siteDomain}`;

export function getUserFacingUrl(key: UserFacingHost, path = '') {
  const separator = path && !path.startsWith('/') ? '/' : '';
  return `https://${getUserFacingHost(key)}${separator}${path}`;
}

export const MARKETING_WEBSITE_URL = getUserFacingUrl('landing');
export const APP_SECURITY_SETTINGS_URL = getUserFacingUrl('app', '/settings/security');

const helpDesk = getUserFacingUrl('help', '/hc/en-us');

export const externalUrls = {
  downloadQuorvan: `${MARKETING_WEBSITE_URL}/download`,
  iosApp: `https://apps.apple.com/us/app/quorvan/id${settings.appStoreId}`,
  androidApp: `https://play.google.com/store/apps/details?id=${settings.androidPackage}`,
  termsOfUse: TERMS_OF_USE_URL,
  privacyPolicy: PRIVACY_POLICY_URL,
  whatsNew: `${MARKETING_WEBSITE_URL}/whats-new`,
  featureRequestPortal: settings.featureRequestsUrl || helpDesk,
  helpDesk,
  appleCardHelpArticle: `${helpDesk}/articles/${settings.appleCardArticleId}`,
  householdMembers: getUserFacingUrl('app', '/settings/members'),
  contactSupport: getUserFacingUrl('app', '/settings/contact-support'),
  quorvanAdvisorProgram: `${MARKETING_WEBSITE_URL}/advisors`,
  migrateFromMintToQuorvanGuide: settings.migrationGuideUrl || helpDesk,
  googlePrivacyPolicy: 'https://policies.google.com/privacy',
  googleTerms: 'https://policies.google.com/terms',
};

export const useExternalUrls = () => externalUrls;

export function getDownloadLinkForCurrentPlatform() {
  if (isIOS) return externalUrls.iosApp;
  return isAndroid ? externalUrls.androidApp : externalUrls.downloadQuorvan;
}
