import { TabRoute } from '@common/constants/navigation';
import type { BaseTheme } from '@/theme/Theme';
import { makeNavLeftButtonComponent } from '../bars/NavLeftButton';
import type { ComponentLayout, Layout, StackLayout } from '../layer/types';
import { makeLayoutComponentFromRoute, makeStackLayout } from '../layouts';
import type { RouteName } from '../namedRoutes';
import { getRouteForName } from '../routeRegistry';
import {
  BOTTOM_TABS_ID,
  FIRST_TAB_STACK_ID,
  getTabStackId,
  STACK_ID,
  TAB_INFO,
  TAB_ROUTE_TO_STACK_ROUTE,
} from '../tabs';
import { getTabTitle } from '../tabTitles';
import type { CoverName } from './chooseCover';
import { MissingScreenRoute } from './MissingScreen';

const MASTER_COLUMN_WIDTH = 250;

/** A screen that a root is made of; its feature registers it. */
function screen(routeName: RouteName, theme: BaseTheme) {
  return makeLayoutComponentFromRoute(getRouteForName(routeName) ?? MissingScreenRoute, { theme });
}

/** The first screen of a signed-in stack; unless its route says otherwise, it gets the button for the menu. */
export function destinationScreen(
  routeName: string,
  theme: BaseTheme,
  stackId: string,
  passProps?: object,
): ComponentLayout {
  const route = getRouteForName(routeName) ?? MissingScreenRoute;
  const hasOwnButtons = typeof route.options === 'function' || route.options?.topBar?.leftButtons;
  const options = hasOwnButtons ? undefined : { topBar: { leftButtons: [makeNavLeftButtonComponent(stackId)] } };
  return makeLayoutComponentFromRoute(route, { theme, passProps, options });
}

export const errorLayout = (theme: BaseTheme): Layout => ({ component: screen('ErrorScreen', theme) });
export const loggedOutLayout = (theme: BaseTheme): Layout => ({
  stack: makeStackLayout(screen('WelcomeScreen', theme)),
});

const COVER_SCREENS = {
  Offline: 'OfflineScreen',
  LocalAuth: 'LocalAuthRoute',
  SessionEnded: 'SessionEnded',
} as const;

export const coverLayout = (cover: CoverName, theme: BaseTheme): Layout => ({
  component: screen(COVER_SCREENS[cover], theme),
});

function destinationStack(tab: TabRoute, id: string, theme: BaseTheme): { stack: StackLayout } {
  const first = destinationScreen(TAB_ROUTE_TO_STACK_ROUTE[tab], theme, id);
  return {
    stack: { id, ...makeStackLayout(first, { bottomTab: { text: getTabTitle(tab), icon: TAB_INFO[tab].icon } }) },
  };
}

export function splitViewLayout(theme: BaseTheme): Layout {
  return {
    splitView: {
      master: { stack: makeStackLayout(screen('DrawerMenu', theme)) },
      detail: destinationStack(TabRoute.Dashboard, STACK_ID, theme),
      options: { splitView: { maxWidth: MASTER_COLUMN_WIDTH, displayMode: 'visible' } },
    },
  };
}

/** The id holds the user's, so the layer keeps the stacks for a new tab list but not for another person. */
export function drawerWithTabsLayout(theme: BaseTheme, tabs: TabRoute[], userId: string): Layout {
  const stacks = tabs.map((tab, index) => destinationStack(tab, getTabStackId(tab, index), theme));
  const children = stacks.length > 0 ? stacks : [destinationStack(TabRoute.Dashboard, FIRST_TAB_STACK_ID, theme)];
  return {
    sideMenu: {
      id: `DrawerWithTabs:${userId}`,
      left: { component: screen('DrawerMenu', theme) },
      center: { bottomTabs: { id: BOTTOM_TABS_ID, children } },
    },
  };
}
