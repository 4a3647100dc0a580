import { captureMessage } from '@/lib/errors/errorService';
import { stripQuery } from '@/lib/errors/redact';
import { settings } from '@/lib/settings';
import { showAlert } from '@/platform/alert';
import { isIOS } from '@/platform/device';
import { openInAppBrowser, openWithSystem } from '@/platform/urlOpener';

import { appRequests } from './appRequests';
import { APP_SECURITY_SETTINGS_URL, externalUrls, MARKETING_WEBSITE_URL } from './externalUrls';

const UNSAFE_SCHEME = /^(javascript|data|vbscript|blob):/i;

/** Browsers skip blanks and control characters when they read a scheme, so the check does too. */
const findUnsafeScheme = (url: string) => UNSAFE_SCHEME.exec(url.replace(/[^!-~]/g, ''))?.[0];

/** A path leads to a page of the server. */
const complete = (url: string) => (url.startsWith('/') ? settings.apiUrl + url : url);

function reportFailure(url: string) {
  showAlert(
    'Something went wrong',
    'There was an error when trying to open this URL. Please try again later or contact support.',
    [{ text: 'OK' }, { text: 'Contact support', onPress: () => appRequests.openLink(externalUrls.contactSupport) }],
  );
  captureMessage(`Error opening URL: ${stripQuery(url)}`, {
    level: 'warning',
    tags: { scope: 'linking' },
  });
}

/** Hands an address to the system, unless it would run code or carries content of its own. */
export async function linkingOpenUrl(url: string) {
  const unsafeScheme = findUnsafeScheme(url);
  if (unsafeScheme) return reportFailure(unsafeScheme);
  await openWithSystem(complete(url)).catch(() => reportFailure(url));
}

export const linkingOpenUrlInSafari = (url: string) =>
  linkingOpenUrl(isIOS && !findUnsafeScheme(url) ? `x-safari-${url}` : url);

/** Opens an outside address, on iOS in a sheet over the app. It tells the user of a failure. */
export async function openURL(url: string) {
  const needsSystemBrowser = [MARKETING_WEBSITE_URL, APP_SECURITY_SETTINGS_URL].some((base) => url.startsWith(base));
  if (!isIOS || needsSystemBrowser || findUnsafeScheme(url)) return linkingOpenUrl(url);
  await openInAppBrowser(complete(url)).catch(() => linkingOpenUrl(url));
}
