import { getTopRouteName } from '@/state/navigation/selectors';
import { setTopRouteName } from '@/state/navigation/slice';
import { getTheme } from '@/state/selectors';
import { getStore } from '@/state/storeRef';
import { layer } from './layer/commands';
import { makeLayoutComponentFromRoute, makeStackLayout } from './layouts';
import type { RouteName, RouteProps } from './namedRoutes';
import type { PassPropsArgument } from './route';
import { getRouteForName } from './routeRegistry';
import { whenUncovered } from './waitingRequests';

function showUnlessOnTop(routeName: string, passProps?: object) {
  const store = getStore();
  const route = getRouteForName(routeName);
  if (!route || routeName === getTopRouteName(store.getState())) return;
  // Recorded before the modal appears, so that a second call in the meantime does nothing.
  store.dispatch(setTopRouteName(routeName));
  const component = makeLayoutComponentFromRoute(route, { theme: getTheme(store.getState()), passProps });
  layer.showModal({ stack: makeStackLayout(component) });
}

/** Shows a route as a modal unless it is already on top. Before the first root and under a cover, it waits. */
function navigate<Name extends RouteName>(routeName: Name, ...[passProps]: PassPropsArgument<RouteProps[Name]>) {
  whenUncovered(() => showUnlessOnTop(routeName, passProps));
}

/** For code that runs outside any screen. Screens use `useNavigation`. */
export const navigation = { navigate };
