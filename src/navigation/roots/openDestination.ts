import { NavigationLayoutIdentifier } from '@/state/appState/slice';
import type { BaseTheme } from '@/theme/Theme';
import { layer } from '../layer/commands';
import { combineOptions } from '../layer/options';
import { makeLayoutComponentFromRoute, makeStackLayout } from '../layouts';
import type { AnyRoute } from '../route';
import { BOTTOM_TABS_ID, getTabOf, getTabStackId, STACK_ID, TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';
import { destinationScreen } from './rootLayouts';
import { getShownRoot } from './shownRoot';

const NO_ANIMATION = { animations: { setStackRoot: { enabled: false } } };

/**
 * Brings up a main screen: as the split view's whole detail, as its tab if it has one,
 * or else above the dashboard with a back button, which leads to the tab that was left. One that fills the whole screen
 * comes as a modal there.
 */
export function openDestination(route: AnyRoute, theme: BaseTheme, passProps: object = {}) {
  const root = getShownRoot();
  const replaceStack = (stackId: string) => {
    const component = destinationScreen(route.routeName, theme, stackId, passProps);
    layer.setStackRoot(stackId, {
      component: { ...component, options: combineOptions(component.options, NO_ANIMATION) },
    });
  };
  if (root?.identifier === NavigationLayoutIdentifier.SplitView) return replaceStack(STACK_ID);

  const index = root?.tabs?.findIndex((tab) => tab === getTabOf(route.routeName)) ?? -1;
  const tab = root?.tabs?.[index];
  layer.mergeOptions(BOTTOM_TABS_ID, { sideMenu: { left: { visible: false } } });
  if (!tab) {
    const component = makeLayoutComponentFromRoute(route, { theme, passProps });
    if (component.options?.modalPresentationStyle === 'fullScreen' && !layer.isHeldByModal()) {
      return layer.showModal({ stack: makeStackLayout(component) });
    }
    const pushed = { ...component, passProps: { ...passProps, backButton: true } };
    return layer.pushOntoFirstTab(BOTTOM_TABS_ID, { component: pushed });
  }
  if (Object.keys(passProps).length > 0 || TAB_ROUTE_TO_STACK_ROUTE[tab] !== route.routeName) {
    replaceStack(getTabStackId(tab, index));
  } else {
    layer.popToRoot(getTabStackId(tab, index));
  }
  layer.mergeOptions(BOTTOM_TABS_ID, { bottomTabs: { currentTabIndex: index } });
}
