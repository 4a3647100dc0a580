import { noop } from 'es-toolkit';
import { WidgetEventNames } from '@common/constants/analytics';
import { track } from '@/lib/analytics/analytics';
import { captureMessage } from '@/lib/errors/errorService';
import { getTransformedLink } from '@/lib/links/getTransformedLink';
import { isSafeLinkId } from '@/lib/links/isSafeLinkId';
import { trackCustomerIOLinkClicked } from '@/lib/links/trackCustomerIOLinkClicked';
import { randomUUID } from '@/platform/uuid';
import { setDeepLinkToOpen, setOpenedDeepLink } from '@/state/linking/slice';
import { getAppleCardIntent } from '@/state/statements/selectors';
import { getStore } from '@/state/storeRef';
import { navigation } from '../navigation';
import { handleDeepLinkRules } from './linkRules';
import { parseLink, type ParsedLink } from './parseLink';
import { reportOpenedNotification } from './reportOpenedNotification';

const FILE_PREFIX = 'file://';

/** Both ids end up in a request's path, and anyone can write a link. */
function reportOpening({ notification, cio_link_id: linkId, widget, widgetName }: ParsedLink['query']) {
  if (notification && isSafeLinkId(notification)) reportOpenedNotification(notification);
  if (linkId && isSafeLinkId(linkId)) trackCustomerIOLinkClicked(linkId).catch(noop);
  if (widget && widgetName) track(WidgetEventNames.IosWidgetPressed, { widgetName });
}

function followLink(url: string) {
  const { dispatch, getState } = getStore();
  if (url.startsWith(FILE_PREFIX)) {
    const filepath = decodeURIComponent(url.slice(FILE_PREFIX.length));
    return navigation.navigate('AppleCardLoadingScreen', { filepath, intent: getAppleCardIntent(getState()) });
  }

  const { path, query } = parseLink(url);
  reportOpening(query);
  if (handleDeepLinkRules({ url, path, query })) return;

  const link = { path: getTransformedLink(path, query), query: { ...query, deepLinkId: randomUUID() } };
  // In this order: the second action may open the screen at once, and that screen reads the first.
  dispatch(setOpenedDeepLink(link));
  dispatch(setDeepLinkToOpen(link));
}

/** Takes an address of any scheme, or a bare path, and stores it until a root can show its screen. */
export function handleDeepLink(url: string) {
  try {
    followLink(url);
  } catch (error) {
    if (!(error instanceof URIError)) throw error;
    // Without the address, which may hold a token.
    captureMessage('Ignored a link with a malformed escape', { level: 'warning', tags: { scope: 'linking' } });
  }
}
