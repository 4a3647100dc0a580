import { TAB_ROUTES } from '@common/constants/navigation';
import { isNotNil } from '@common/lib/guards';
import { getTransformedLink } from '@/lib/links/getTransformedLink';
import { NavigationLayoutIdentifier } from '@/state/appState/slice';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { getTheme } from '@/state/selectors';
import { getStore } from '@/state/storeRef';
import type { Guide } from '../layer/history';
import { setGuide } from '../layer/history.web';
import { passesPrivacyGate } from '../privacyGate';
import type { AnyRoute } from '../route';
import { getRouteForName } from '../routeRegistry';
import { findReturn, openPlace, readFront, readPlace, type OpenScreen } from '../roots/place';
import { getShown, getShownRoot } from '../roots/shownRoot';
import { TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';
import { getTabTitle } from '../tabTitles';
import { getAddress } from './address';
import { matchRoute } from './matchRoute';
import { openPath } from './openWaitingLink';
import { parseLink } from './parseLink';

const APP_NAME = 'Quorvan';

interface Place {
  root: OpenScreen[];
  front: OpenScreen[];
}

/** Never what a screen puts into its bar, which may name an account or a person. */
function getFixedTitle({ routeName, title }: AnyRoute) {
  const tab = TAB_ROUTES.find((candidate) => TAB_ROUTE_TO_STACK_ROUTE[candidate] === routeName);
  return tab ? getTabTitle(tab) : title;
}

function getPathAddress(path: string) {
  const match = matchRoute(path);
  return match && getAddress(match.route, match.params);
}

const guide: Guide = {
  read(screens) {
    const { root, cover } = getShown() ?? {};
    const isSignedOut = root?.identifier === NavigationLayoutIdentifier.LoggedOut;
    if (cover || !root || (root.userId === undefined && !isSignedOut)) return { title: APP_NAME };

    const open = screens.flatMap(({ name, passProps }) => {
      const route = getRouteForName(name);
      return route ? { route, address: getAddress(route, passProps) } : [];
    });
    const title = open.map(({ route }) => getFixedTitle(route)).find(Boolean);
    const shown = open.map(({ address }) => address).find(isNotNil);
    // The sign-in leads there, also after a reload.
    const link = getDeepLinkToOpen(getStore().getState());
    const waiting = link && getPathAddress(link.path);
    return {
      session: root.userId ?? '',
      title: title ? `${title} · ${APP_NAME}` : APP_NAME,
      address: (isSignedOut ? (waiting ?? shown) : (shown ?? waiting)) ?? '/',
      place: { root: readPlace(), front: readFront() } satisfies Place,
    };
  },

  open(address, place) {
    if (getShownRoot()?.userId === undefined) return;
    const theme = getTheme(getStore().getState());
    const screens = (place as Place | undefined)?.root ?? [];
    const top = screens.at(-1);
    if (top && passesPrivacyGate(top.route.routeName)) openPlace(screens, theme);
    // A modal has an address of its own above the place.
    const isOfPlace = screens.some(({ route, passProps }) => getAddress(route, passProps) === address);
    if (!isOfPlace) openPath(address, theme, { isAddress: true });
  },

  findReturn(subject, place) {
    const { front } = place as Place;
    if (front.at(-1)?.identity !== subject) return undefined;
    return findReturn(front, getTheme(getStore().getState()));
  },
};

/** A link may hold a token or more, so of the address that the page was opened with only a screen's own is left. */
function cleanAddress() {
  let address: string | undefined;
  try {
    const { path, query } = parseLink(location.href);
    address = getPathAddress(getTransformedLink(path, query));
  } catch {
    // A malformed escape, which leads nowhere.
  }
  history.replaceState(history.state, '', address ?? '/');
}

/** From now on the browser shows the address and the title of the screen in front. Call it when links have been read. */
export function followInAddressBar() {
  cleanAddress();
  setGuide(guide);
}
