import type { AnyRoute } from './route';

const routes = new Map<string, AnyRoute>();

export function register(route: AnyRoute) {
  routes.set(route.routeName, route);
}

export const getRouteForName = (name: string) => routes.get(name);
export const getRoutesByName = (): ReadonlyMap<string, AnyRoute> => routes;
