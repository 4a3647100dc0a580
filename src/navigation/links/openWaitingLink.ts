import { TabRoute } from '@common/constants/navigation';
import { NavigationLayoutIdentifier } from '@/state/appState/slice';
import { getTransformedLinkAdditionalNavigationArgs } from '@/lib/links/getTransformedLink';
import { isRouteAllowedInDemoMode } from '@/lib/privacy/routeGate';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { setDeepLinkToOpen } from '@/state/linking/slice';
import { showAlert } from '@/platform/alert';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import type { BaseTheme } from '@/theme/Theme';
import { layer } from '../layer/commands';
import { makeLayoutComponentFromRoute, makeStackLayout } from '../layouts';
import { passesPrivacyGate } from '../privacyGate';
import { openDestination } from '../roots/openDestination';
import { getShown } from '../roots/shownRoot';
import { getRouteForName } from '../routeRegistry';
import { getTabOf, isDestination, isOfSettings, TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';
import { matchRoute, type RouteMatch } from './matchRoute';

const SIGN_IN_PATH = /^(log-?in|sign-?in|sign-?up|register)(\/|$)/;
const PASSWORD_PATH = /^(password|forgot-password)(\/|$)/;

/** The main screen that a path belongs to: "recurring/add" to the recurring items. The assistant would cover it all. */
function findSection(path: string) {
  const { backRouteName } = getTransformedLinkAdditionalNavigationArgs(path);
  const [subject = ''] = path.split('/').filter(Boolean);
  const route = backRouteName ? getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[backRouteName]) : matchRoute(subject)?.route;
  const isSection = route && isDestination(route.routeName) && getTabOf(route.routeName) !== TabRoute.Assistant;
  return isSection && isRouteAllowedInDemoMode(route.routeName) ? route : undefined;
}

/**
 * Opens the screen of a path, unless privacy mode keeps it closed. It comes above what is in front, or, for an address
 * that nobody has come to from another screen, above the main screen that it belongs to.
 */
export function openPath(path: string, theme: BaseTheme, { isAddress = false } = {}) {
  const match = matchRoute(path);
  if (!match || !passesPrivacyGate(match.route.routeName)) return;
  if (!isAddress) layer.leaveByLink();
  open(match, path, theme, isAddress);
}

function open({ route, params }: RouteMatch, path: string, theme: BaseTheme, isAddress: boolean) {
  const passProps = { ...getTransformedLinkAdditionalNavigationArgs(path), ...params };
  const component = makeLayoutComponentFromRoute(route, { theme, passProps });
  const isPageOfSettings = isAddress && isOfSettings(path) && !route.ipadModalSize;
  // The browser's Forward comes back from the settings to their page.
  if (isPageOfSettings && layer.pushAbove('Settings', { component })) return;

  // A modal that may not be left, such as the forced update, stays in front of whatever a link brings up.
  const isHeld = layer.isHeldByModal();
  if (!isHeld) layer.dismissAllModals();
  if (isDestination(route.routeName)) return openDestination(route, theme, params);
  if (route.ipadModalSize && !isHeld) return layer.showModal({ stack: makeStackLayout(component) });

  const section = isAddress ? findSection(path) : undefined;
  if (section) openDestination(section, theme);
  const settings = isPageOfSettings ? getRouteForName('Settings') : undefined;
  if (settings) layer.pushOntoRoot({ component: makeLayoutComponentFromRoute(settings, { theme }) });
  layer.pushOntoRoot({ component });
}

/** Opens the stored link if the root that stands can show it; otherwise the link keeps waiting. */
export function openWaitingLink(theme: BaseTheme) {
  const { dispatch, getState } = getStore();
  const link = getDeepLinkToOpen(getState());
  const { root, cover } = getShown() ?? {};
  if (!link || !root || cover) return;

  const isSignedIn = root.userId !== undefined;
  const isSignedOut = root.identifier === NavigationLayoutIdentifier.LoggedOut && !getUserIsLoggedIn(getState());
  const isSignInLink = SIGN_IN_PATH.test(link.path);
  if (!isSignedIn && !(isSignedOut && (isSignInLink || PASSWORD_PATH.test(link.path)))) return;

  // Only this field: the opened screen has yet to read `openedDeepLink`.
  dispatch(setDeepLinkToOpen(null));
  if (isSignedIn && isSignInLink) return;
  const go = () => openPath(link.path, theme, { isAddress: layer.isRootNew() });
  if (!layer.hasChangedModal()) return go();
  showAlert('Leave without saving?', 'What you have entered here would be lost.', [
    { text: 'Keep editing', style: 'cancel' },
    { text: 'Leave', style: 'destructive', onPress: go },
  ]);
}
