import { DrawerRouter, StackRouter, TabRouter } from '@react-navigation/native';
import { addComponent, addNode, forgetItems, getOptions, newId } from './items';
import {
  editState,
  firstScreenOf,
  idOf,
  pathTo,
  popTarget,
  STACK_ROUTE_NAMES,
  stateKeyOf,
  withRoutes,
  type Tree,
  type TreeRoute,
} from './tree';
import type { Layout, SideMenuLayout, SplitViewLayout, StackLayout, TabsLayout } from './types';

/** How an id is drawn, with the ids of the parts that the navigation state does not hold. */
export type Shape =
  | { kind: 'component' | 'stack' }
  | { kind: 'tabs'; stackIds: string[] }
  | { kind: 'menu'; menuId: string; centerId: string }
  | { kind: 'split'; menuId: string; centerId: string };

const shapes = new Map<string, Shape>();

export const getShape = (id: string) => shapes.get(id);

// The library loses the state of navigators that are not mounted unless it is complete: each starts from its router's own.
const routerConfig = (routeNames: string[]) => ({ routeNames, routeParamList: {}, routeGetIdList: {} });

function stackState(id: string, routes: TreeRoute[]): Tree {
  const state = StackRouter({}).getInitialState(routerConfig(STACK_ROUTE_NAMES));
  return { ...state, key: stateKeyOf(id), routes, index: routes.length - 1 };
}

export function tabsState(key: string, routes: TreeRoute[], index: number): Tree {
  const names = routes.map((route) => route.name);
  const state = TabRouter({ backBehavior: 'none' }).getInitialState(routerConfig(names));
  return { ...state, key, routes, index, history: [{ type: 'route', key: routes[index]?.key }] };
}

/** The tab bar that is on a detour whose screen has closed. */
function findEndedDetour(state: Tree): Tree | undefined {
  if (state.detour && pathTo(state, state.detour.screenId).length === 0) return state;
  for (const route of state.routes) {
    const found = route.state && findEndedDetour(route.state);
    if (found) return found;
  }
  return undefined;
}

/** Once the screen of a detour has closed, leads back to the tab that was left, or only forgets it. */
export function endDetour(tree: Tree, { leadsBack = true } = {}): Tree {
  const tabs = findEndedDetour(tree);
  if (!tabs) return tree;
  const left = leadsBack ? tabs.routes.findIndex(({ key }) => key === tabs.detour?.tabKey) : -1;
  return editState(tree, tabs.key, ({ key, routes, index }) => tabsState(key, routes, left >= 0 ? left : index));
}

/** The state after a pop; nothing when there is none to make. */
export function withPop(tree: Tree, id: string): Tree | undefined {
  const target = popTarget(tree, id);
  if (!target) return undefined;
  const routes = target.state.routes.filter((route) => route !== target.route);
  return endDetour(editState(tree, target.state.key, (stack) => withRoutes(stack, routes)));
}

export function menuState(key: string, center: TreeRoute, isOpen: boolean): Tree {
  const state = DrawerRouter({}).getInitialState(routerConfig([center.name]));
  const history = [{ type: 'route', key: center.key }, ...(isOpen ? [{ type: 'drawer', status: 'open' }] : [])];
  return { ...state, key, routes: [center], history };
}

function stackRoute({ id = newId('stack'), children, options }: StackLayout): TreeRoute {
  addNode(id, options);
  shapes.set(id, { kind: 'stack' });
  return { name: 'nested', key: id, state: stackState(id, children.map(toRoute)) };
}

/** Tabs of `earlier` that remain keep their stacks, wherever they now stand, and the selected one stays selected. */
function tabsRoute({ id = newId('tabs'), children, options }: TabsLayout, earlier?: Tree): TreeRoute {
  const routes = children.map(({ stack }) => {
    const route = earlier?.routes.find(({ key }) => key === stack.id) ?? stackRoute(stack);
    return { ...route, name: route.key };
  });
  const selectedKey = earlier?.routes[earlier.index]?.key;
  const index = earlier ? routes.findIndex(({ key }) => key === selectedKey) : options?.bottomTabs?.currentTabIndex;
  shapes.set(id, { kind: 'tabs', stackIds: routes.map(({ key }) => key) });
  addNode(id, options);
  return { name: 'nested', key: id, state: tabsState(stateKeyOf(id), routes, Math.max(0, index ?? 0)) };
}

function menuRoute({ id = newId('menu'), left, center, options }: SideMenuLayout): TreeRoute {
  const centerRoute = { ...toRoute(center), name: 'center' };
  addNode(id, options);
  shapes.set(id, { kind: 'menu', menuId: addComponent(left.component), centerId: centerRoute.key });
  return { name: 'nested', key: id, state: menuState(stateKeyOf(id), centerRoute, false) };
}

/** A route holds one navigator only, here the detail stack; the master column draws the top screen of its stack. */
function splitRoute({ id = newId('split'), master, detail, options }: SplitViewLayout): TreeRoute {
  const menu = master.stack.children.at(-1)?.component;
  if (!menu) throw new Error('The master column of a split view needs a screen.');
  const detailRoute = stackRoute(detail.stack);
  addNode(id, options);
  shapes.set(id, { kind: 'split', menuId: addComponent(menu), centerId: detailRoute.key });
  return { name: 'nested', key: id, state: detailRoute.state };
}

/** Records everything in a layout and gives its place in the navigation state. */
export function toRoute({ component, stack, bottomTabs, sideMenu, splitView }: Layout): TreeRoute {
  if (stack) return stackRoute(stack);
  if (bottomTabs) return tabsRoute(bottomTabs);
  if (sideMenu) return menuRoute(sideMenu);
  if (splitView) return splitRoute(splitView);
  if (!component) throw new Error('The layout is empty.');
  const id = addComponent(component);
  shapes.set(id, { kind: 'component' });
  return { name: 'screen', key: id };
}

/** A page's key is new each time: a reused one would hand the old navigators to a new root. */
export function toPage(layout: Layout, { isRoot = false } = {}): TreeRoute {
  const route = toRoute(layout);
  const style =
    layout.stack?.options?.modalPresentationStyle ?? getOptions(firstScreenOf(route)).modalPresentationStyle;
  return { name: 'page', key: newId('page'), params: { id: route.key, isRoot, style }, state: route.state };
}

/** The root that already stands, with the tab list of the layout if it has one. */
export function withTabsOf(page: TreeRoute, layout: Layout): TreeRoute {
  const tabs = layout.sideMenu?.center.bottomTabs;
  const center = page.state?.routes[0];
  if (!tabs || !page.state || !center) return page;
  const { state } = tabsRoute({ ...tabs, id: center.key }, center.state);
  return { ...page, state: { ...page.state, routes: [{ ...center, state }] } };
}

/** Drops the records of everything that has left the tree. */
export function sweep(pages: TreeRoute[]) {
  const live = new Set<string>();
  const visit = (route: TreeRoute) => {
    live.add(idOf(route));
    const shape = shapes.get(idOf(route));
    if (shape && 'centerId' in shape) live.add(shape.centerId);
    route.state?.routes.forEach(visit);
  };
  pages.forEach(visit);

  const dead = [...shapes].filter(([id]) => !live.has(id));
  for (const [id] of dead) shapes.delete(id);
  forgetItems(dead.flatMap(([id, shape]) => ('menuId' in shape ? [id, shape.menuId] : [id])));
}
