import { trimEnd } from 'es-toolkit';
import { SITE_DOMAIN } from '@common/constants/urls';
import { COINBASE_STAND_IN_CLIENT_ID } from '@common/rules/signals';
import { isWeb } from '@/platform/device';
import { getHouseholdServerUrl } from '@/platform/householdServer';

// The bundler replaces each `process.env.EXPO_PUBLIC_*` by its value, so every name must be written out in full.
// The values end up in the shipped bundle: none of them may be a secret. `.env.example` lists them all.

const url = (value: string | undefined, fallback: string) => trimEnd(value || fallback, '/');
const isOn = (value: string | undefined) => value === '1' || value === 'true';

const apiUrl = url(process.env.EXPO_PUBLIC_API_URL, getHouseholdServerUrl());

/** The settings of this build. Addresses never end in a slash. */
export const settings = {
  /** The production API; with nothing set, the household server. Requests use `getApiUrl` of the store. */
  apiUrl,
  stagingApiUrl: url(process.env.EXPO_PUBLIC_STAGING_API_URL, apiUrl),
  /** Where one-time links for the desktop lead; with nothing set, to a plain page of the household server. */
  webAppUrl: url(process.env.EXPO_PUBLIC_WEB_APP_URL, apiUrl),
  /** Whether there is a desktop web app besides this one. */
  hasWebApp: Boolean(process.env.EXPO_PUBLIC_WEB_APP_URL),
  analyticsWriteKey: process.env.EXPO_PUBLIC_ANALYTICS_WRITE_KEY ?? '',
  errorReportingDsn: process.env.EXPO_PUBLIC_ERROR_REPORTING_DSN ?? '',
  /** Whether Apple's or Google's service can push to this build. Where none can, nobody is asked to permit it. */
  isPushOn: !isWeb && isOn(process.env.EXPO_PUBLIC_PUSH),
  apple: {
    isEnabled: isOn(process.env.EXPO_PUBLIC_APPLE_SIGN_IN),
    serviceId: process.env.EXPO_PUBLIC_APPLE_SERVICE_ID ?? '',
    redirectUrl: process.env.EXPO_PUBLIC_APPLE_REDIRECT_URL || `https://app.${SITE_DOMAIN}`,
  },
  google: {
    webClientId: process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENT_ID ?? '',
    iosClientId: process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID ?? '',
  },
  /** With no site key, the bot check is the server's own question. */
  recaptcha: {
    siteKey: process.env.EXPO_PUBLIC_RECAPTCHA_SITE_KEY ?? '',
    baseUrl: url(process.env.EXPO_PUBLIC_RECAPTCHA_BASE_URL, `https://app.${SITE_DOMAIN}`),
  },
  /** The collector of analytics events. With nothing set, they stay on the device. */
  analyticsUrl: url(process.env.EXPO_PUBLIC_ANALYTICS_URL, ''),
  /** The environment of the in-app survey service. With nothing set, it is told nothing. */
  surveyEnvironmentId: process.env.EXPO_PUBLIC_SURVEY_ENVIRONMENT_ID ?? '',
  /** With nothing set, the API's host serves flags, takes uploads and counts link clicks. */
  flagServiceUrl: url(process.env.EXPO_PUBLIC_FLAG_SERVICE_URL, ''),
  flagClientKey: process.env.EXPO_PUBLIC_FLAG_CLIENT_KEY ?? '',
  imageHostUrl: url(process.env.EXPO_PUBLIC_IMAGE_HOST_URL, ''),
  /** Where the image host shows its pictures, with the name of our cloud there. */
  imageDeliveryUrl: url(process.env.EXPO_PUBLIC_IMAGE_DELIVERY_URL, ''),
  /** Where people look for a picture of their goal; with nothing set, among the household server's own drawings. */
  photoServiceUrl: url(process.env.EXPO_PUBLIC_PHOTO_SERVICE_URL, `${apiUrl}/photo-service`),
  /** The host that rates institutions' connections; with nothing set, the household server. */
  institutionStatusUrl: url(process.env.EXPO_PUBLIC_INSTITUTION_STATUS_URL, apiUrl),
  photoServiceKey: process.env.EXPO_PUBLIC_PHOTO_SERVICE_KEY ?? '',
  hasPhotoService: Boolean(process.env.EXPO_PUBLIC_PHOTO_SERVICE_URL),
  /** Where people authorize the app at Coinbase, and its public client id there; by default, the household server's stand-in. */
  coinbaseUrl: url(process.env.EXPO_PUBLIC_COINBASE_URL, `${apiUrl}/stand-in-bank/coinbase`),
  coinbaseClientId: process.env.EXPO_PUBLIC_COINBASE_CLIENT_ID || COINBASE_STAND_IN_CLIENT_ID,
  linkClicksUrl: url(process.env.EXPO_PUBLIC_LINK_CLICKS_URL, ''),
  /** The domain of the marketing site; the web app, the help desk and the other sites are its subdomains. */
  siteDomain: SITE_DOMAIN,
  appStoreId: process.env.EXPO_PUBLIC_APP_STORE_ID || '0000000000',
  appleCardArticleId: process.env.EXPO_PUBLIC_APPLE_CARD_ARTICLE_ID || 'apple-card',
  /** The form for feedback on goals; a path leads to a page of the household server. */
  goalsFeedbackUrl: url(process.env.EXPO_PUBLIC_GOALS_FEEDBACK_URL, '/about/goals-feedback'),
  /** The form for reports about advice, likewise. */
  insightFeedbackUrl: url(process.env.EXPO_PUBLIC_INSIGHT_FEEDBACK_URL, '/about/advice-feedback'),
  /** The page of a support chat; with nothing set, the household server's. */
  supportChatUrl: url(process.env.EXPO_PUBLIC_SUPPORT_CHAT_URL, ''),
  featureRequestsUrl: url(process.env.EXPO_PUBLIC_FEATURE_REQUESTS_URL, ''),
  migrationGuideUrl: url(process.env.EXPO_PUBLIC_MIGRATION_GUIDE_URL, ''),
} as const;
