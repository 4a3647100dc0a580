import { getUserFacingUrl } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { settings } from '@/lib/settings';
import { appScheme } from '@/platform/appInfo';
import { handleDeepLink } from './handleDeepLink';

const SCHEME = /^([a-z][a-z\d+.-]*):/i;

const isUnder = (url: string, base: string) => url === base || url.startsWith(`${base}/`);

/** Opens a screen of the app, or an outside page. Any other kind of address is left alone. */
export function followLink(link: string) {
  const scheme = SCHEME.exec(link)?.[1]?.toLowerCase();
  const isOwn = [settings.webAppUrl, getUserFacingUrl('app')].some((base) => isUnder(link, base));
  if (!scheme || scheme === appScheme || isOwn) handleDeepLink(link);
  else if (scheme === 'https' || scheme === 'http') void openURL(link);
}
