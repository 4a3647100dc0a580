import { MagicImportEventNames } from '@common/constants/analytics';
import { NAVIGATION_PATHS } from '@common/constants/navigation';
import { track } from '@/lib/analytics/analytics';
import { appScheme } from '@/platform/appInfo';
import { setShouldOpenScanReceiptCamera, setShouldShowWeeklyRecapModal } from '@/state/linking/slice';
import { getStore } from '@/state/storeRef';
import type { ParsedLink } from './parseLink';

/** Answers true when it has used the link up, which then opens no screen. */
type LinkRule = (link: ParsedLink & { url: string }) => boolean;

/** The link with which another app's share opens this one. */
const SHARE_INTENT_DEEP_LINK = `${appScheme}://expo-sharing`;

const OAUTH_REDIRECT_PATH = /^(\/?links\/)?(plaid-link|finicity-oauth|mx-oauth|oauth\/coinbase)$/;

/** It only wakes the app, which looks for what was shared at every return. */
const shareRule: LinkRule = ({ url }) => url === SHARE_INTENT_DEEP_LINK;

const receiptRule: LinkRule = ({ path, query }) => {
  const openGallery = path.includes(NAVIGATION_PATHS.UPLOAD_RECEIPT);
  if (!openGallery && !path.includes(NAVIGATION_PATHS.SCAN_RECEIPT)) return false;
  const source = query.source || (query.widgetName ? 'widget' : 'unknown');
  track(MagicImportEventNames.ScanReceiptShortcutOpened, { source });
  getStore().dispatch(setShouldOpenScanReceiptCamera({ source, openGallery }));
  return true;
};

const weeklyRecapRule: LinkRule = ({ path }) => {
  if (!path.includes(NAVIGATION_PATHS.WEEKLY_RECAP)) return false;
  getStore().dispatch(setShouldShowWeeklyRecapModal(true));
  return true;
};

/** Whether a link is a data provider's return from an institution's own sign-in page. */
const isOAuthRedirectPath = (path: string) => OAUTH_REDIRECT_PATH.test(path);

/** The provider's own linking flow receives these. */
const oauthRedirectRule: LinkRule = ({ path }) => isOAuthRedirectPath(path);

const rules = [shareRule, receiptRule, weeklyRecapRule, oauthRedirectRule];

export const handleDeepLinkRules: LinkRule = (link) => rules.some((rule) => rule(link));
