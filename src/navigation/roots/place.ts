import { isEmptyObject, omit, takeWhile } from 'es-toolkit';
import type { BaseTheme } from '@/theme/Theme';
import { layer } from '../layer/commands';
import { setItemIdentity } from '../layer/items';
import type { Props } from '../layer/types';
import { makeLayoutComponentFromRoute } from '../layouts';
import { getAddress } from '../links/address';
import { matchRoute } from '../links/matchRoute';
import { passesPrivacyGate } from '../privacyGate';
import type { AnyRoute } from '../route';
import { getRouteForName } from '../routeRegistry';
import { BOTTOM_TABS_ID, isDestination } from '../tabs';
import { openDestination } from './openDestination';
import { getShownRoot } from './shownRoot';

export interface OpenScreen {
  route: AnyRoute;
  passProps: Props;
  identity?: object;
}

/** A callback belongs to a screen that goes with the root, so nothing would come of the answer. */
const standsAlone = ({ passProps }: OpenScreen) => !Object.values(passProps).some((prop) => typeof prop === 'function');

/** A phone pushes these above the dashboard, but the split view gives them the whole stack. */
const cameFromMenu = ({ route, passProps }: OpenScreen) =>
  isDestination(route.routeName) && Object.keys(passProps).every((name) => name === 'backButton');

const toOpenScreens = (screens: ReturnType<typeof layer.getRootScreens>): OpenScreen[] =>
  screens.flatMap(({ name, passProps, identity }) => {
    const route = getRouteForName(name);
    return route ? { route, identity, passProps: omit(passProps, ['commandUsedToShowScreen']) } : [];
  });

/** The screens of the root's stack that can be opened again. */
export const readPlace = () => takeWhile(toOpenScreens(layer.getRootScreens()), standsAlone);

/** What stands for the first screen of each tab, by the screen's name. */
export const readTabs = () =>
  new Map(layer.getTabScreens(BOTTOM_TABS_ID).map(({ name, identity }) => [name, identity]));

/** Has the tabs of a new root begin as they were left in one before it. */
export function returnToTabs(tabs: ReturnType<typeof readTabs>) {
  for (const { id, name } of layer.getTabScreens(BOTTOM_TABS_ID)) {
    if (tabs.has(name)) setItemIdentity(id, tabs.get(name));
  }
}

/** The screen in front, after the one that it was pushed onto. */
export const readFront = () => toOpenScreens(layer.getFrontScreens().slice(-2));

/** Opens in another root what was open in the one before it. False when none of that can be opened there. */
export function openPlace(screens: OpenScreen[], theme: BaseTheme) {
  const returning = screens.slice(Math.max(0, screens.findLastIndex(cameFromMenu)));
  const [first, ...pushed] = returning;
  if (!first || !isDestination(first.route.routeName)) return false;

  openDestination(first.route, theme, omit(first.passProps, ['backButton']));
  for (const { route, passProps } of pushed) {
    layer.pushOntoRoot({ component: makeLayoutComponentFromRoute(route, { theme, passProps }) });
  }
  // They are not drawn yet, and will find the state that `createScreenState` has kept for them.
  const reopened = layer.getRootScreens().slice(-returning.length);
  reopened.forEach(({ id }, index) => setItemIdentity(id, returning[index]?.identity));
  return true;
}

/**
 * What a closed screen opens with again: a main one with its filters, any other with what its address tells. What else it
 * was given may have gone since.
 */
function readLastingProps(closed: OpenScreen) {
  const { route, passProps } = closed;
  if (isEmptyObject(passProps)) return {};
  if (isDestination(route.routeName)) return standsAlone(closed) ? passProps : undefined;
  const address = getAddress(route, passProps);
  const match = address === undefined ? undefined : matchRoute(address);
  return match?.route === route ? match.params : undefined;
}

/**
 * How a closed screen comes back above the one that was beneath it, as `readFront` gave them. Nothing unless that is in
 * front, nor for a screen that showed something which no address tells.
 */
export function findReturn([beneath, closed]: OpenScreen[], theme: BaseTheme) {
  const front = layer.getFrontScreens().at(-1);
  const passProps = closed && readLastingProps(closed);
  if (!front || !passProps || front.identity !== beneath?.identity) return undefined;
  return () => {
    if (!passesPrivacyGate(closed.route.routeName)) return;
    layer.push(front.id, { component: makeLayoutComponentFromRoute(closed.route, { theme, passProps }) });
    const id = layer.getFrontScreens().at(-1)?.id;
    if (id) setItemIdentity(id, closed.identity);
  };
}

let left: { userId?: string; screens: OpenScreen[] } = { screens: [] };

/** Brings up a main screen from the menu. One that can be closed there leads back to what was open before it. */
export function leaveFor(route: AnyRoute, theme: BaseTheme) {
  const screens = readPlace();
  if (screens[0]?.route !== route) left = { userId: getShownRoot()?.userId, screens };
  openDestination(route, theme);
}

/** False when the member has left nothing for the main screen in front. */
export function returnToLeftPlace(theme: BaseTheme) {
  const { userId, screens } = left;
  left = { screens: [] };
  return userId === getShownRoot()?.userId && openPlace(screens, theme);
}
