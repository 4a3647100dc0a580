import type { PlannedRoutes } from './plannedRoutes';
import type { AnyRoute } from './route';

const routes = new Map<string, AnyRoute>();

export function register(route: AnyRoute) {
  routes.set(route.routeName, route);
}

export const getRouteForName = (name: string) => routes.get(name);
export const getRoutesByName = (): ReadonlyMap<string, AnyRoute> => routes;

/** A row or button that opens a planned screen is drawn only when this is true. */
export const isRouteRegistered = (name: keyof PlannedRoutes) => routes.has(name);
