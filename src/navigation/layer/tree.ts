import type { ModalPresentationStyle } from './types';

/*
 * Pure functions on the navigation state. Its outer stack holds pages: the root first, then the modals.
 * Below the pages, a route's key is the id of its screen or stack.
 */

export interface PageParams {
  id: string;
  isRoot: boolean;
  style?: ModalPresentationStyle;
  /** Dismissed, but kept until the sheets above it have gone. */
  gone?: boolean;
}

export interface TreeRoute {
  name: string;
  key: string;
  params?: PageParams;
  state?: Tree;
}

export interface Tree {
  key: string;
  type: string;
  index: number;
  routeNames: string[];
  routes: TreeRoute[];
  history?: unknown[];
  stale: false;
  /** On a tab bar: the screen for which another tab was left. Selecting a tab forgets it. */
  detour?: { screenId: string; tabKey?: string };
}

/** A route with the state that holds it. */
export interface Step {
  state: Tree;
  route: TreeRoute;
}

export const STACK_ROUTE_NAMES = ['screen', 'nested'];

export const idOf = (route: TreeRoute) => route.params?.id ?? route.key;
export const withRoutes = (state: Tree, routes: TreeRoute[]): Tree => ({ ...state, routes, index: routes.length - 1 });

const isStack = (state: Tree | undefined): state is Tree => !!state?.routeNames.includes('screen');

/** A stack's state is keyed after its id, so it is found even where no route stands for it (a split view's detail). */
export const stateKeyOf = (id: string) => `${id}:state`;

/** The steps from the outer stack down to an id; none when it is gone. */
export function pathTo(state: Tree | undefined, id: string): Step[] {
  if (!state) return [];
  for (const route of state.routes) {
    if (idOf(route) === id || route.state?.key === stateKeyOf(id)) return [{ state, route }];
    const below = pathTo(route.state, id);
    if (below.length > 0) return [{ state, route }, ...below];
  }
  return [];
}

/** Rewrites the state with the given key, wherever it is. */
export function editState(state: Tree, key: string, edit: (found: Tree) => Tree): Tree {
  if (state.key === key) return edit(state);
  const routes = state.routes.map((route) => {
    const next = route.state && editState(route.state, key, edit);
    return next === route.state ? route : { ...route, state: next };
  });
  return routes.some((route, index) => route !== state.routes[index]) ? { ...state, routes } : state;
}

/** The stack that an id means: that stack itself, or the one that holds the screen. */
export function stackOf(state: Tree | undefined, id: string): Tree | undefined {
  const path = pathTo(state, id);
  const own = path.at(-1)?.route.state;
  return isStack(own) ? own : path.findLast((step) => isStack(step.state))?.state;
}

/** What a pop takes away: the screen, a stack's top screen, or a whole inner stack when only its first is left. */
export function popTarget(state: Tree | undefined, id: string): Step | undefined {
  const path = pathTo(state, id);
  const own = path.at(-1)?.route.state;
  const top = own?.routes.at(-1);
  if (isStack(own) && own.index > 0 && top) return { state: own, route: top };
  return path.findLast((step) => isStack(step.state) && step.state.routes[0] !== step.route);
}

/** The screen that is in front within a route. */
export function frontOf(route: TreeRoute | undefined): string | undefined {
  if (!route) return undefined;
  return route.state ? frontOf(route.state.routes[route.state.index]) : idOf(route);
}

/** Every screen within a route, covered ones too. */
export function screensOf(route: TreeRoute | undefined): string[] {
  if (!route) return [];
  return route.state ? route.state.routes.flatMap(screensOf) : [idOf(route)];
}

export function firstScreenOf(route: TreeRoute): string {
  const first = route.state?.routes[0];
  return first ? firstScreenOf(first) : idOf(route);
}

/** Drops the pages that only waited for those above them. */
export function trimGonePages(pages: TreeRoute[]): TreeRoute[] {
  return pages.at(-1)?.params?.gone ? trimGonePages(pages.slice(0, -1)) : pages;
}

export function isDrawerOpen(state: { history?: unknown[] } | undefined) {
  return !!state?.history?.some(
    (entry) => typeof entry === 'object' && entry !== null && 'type' in entry && entry.type === 'drawer',
  );
}
