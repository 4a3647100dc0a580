import { NavigationLayoutIdentifier } from '@/state/appState/slice';
import { getTransformedLinkAdditionalNavigationArgs } from '@/lib/links/getTransformedLink';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getDeepLinkToOpen } from '@/state/linking/selectors';
import { setDeepLinkToOpen } from '@/state/linking/slice';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import type { BaseTheme } from '@/theme/Theme';
import { layer } from '../layer/commands';
import { makeLayoutComponentFromRoute, makeStackLayout } from '../layouts';
import { passesPrivacyGate } from '../privacyGate';
import { openDestination } from '../roots/openDestination';
import { getShownRoot } from '../roots/shownRoot';
import { isDestination } from '../tabs';
import { matchRoute, type RouteMatch } from './matchRoute';

const SIGN_IN_PATH = /^(log-?in|sign-?in|sign-?up|register)(\/|$)/;
const PASSWORD_PATH = /^(password|forgot-password)(\/|$)/;

/** Opens the screen of a path, unless privacy mode keeps it closed. */
export function openPath(path: string, theme: BaseTheme) {
  const match = matchRoute(path);
  if (match && passesPrivacyGate(match.route.routeName)) open(match, path, theme);
}

function open({ route, params }: RouteMatch, path: string, theme: BaseTheme) {
  // A modal that may not be left, such as the forced update, stays in front of whatever a link brings up.
  const isHeld = layer.isHeldByModal();
  if (!isHeld) layer.dismissAllModals();
  if (isDestination(route.routeName)) return openDestination(route, theme, params);

  const passProps = { ...getTransformedLinkAdditionalNavigationArgs(path), ...params };
  const component = makeLayoutComponentFromRoute(route, { theme, passProps });
  if (route.ipadModalSize && !isHeld) layer.showModal({ stack: makeStackLayout(component) });
  else layer.pushOntoRoot({ component });
}

/** Opens the stored link if the root that stands can show it; otherwise the link keeps waiting. */
export function openWaitingLink(theme: BaseTheme) {
  const { dispatch, getState } = getStore();
  const link = getDeepLinkToOpen(getState());
  const root = getShownRoot();
  if (!link || !root || getShouldPromptLocalAuth(getState())) return;

  const isSignedIn = root.userId !== undefined;
  const isSignedOut = root.identifier === NavigationLayoutIdentifier.LoggedOut && !getUserIsLoggedIn(getState());
  const isSignInLink = SIGN_IN_PATH.test(link.path);
  if (!isSignedIn && !(isSignedOut && (isSignInLink || PASSWORD_PATH.test(link.path)))) return;

  // Only this field: the opened screen has yet to read `openedDeepLink`.
  dispatch(setDeepLinkToOpen(null));
  if (!isSignedIn || !isSignInLink) openPath(link.path, theme);
}
