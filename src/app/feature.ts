import { registerRoute } from '@/navigation/createNavigationRoute';
import type { Route } from '@/navigation/route';
import { registerRootDuty } from '@/navigation/roots/rootDuties';

/** What a feature brings to the app. Declare it with `satisfies Feature`, which keeps the types of its routes. */
export interface Feature {
  /** All that its `routes.ts` exports. Other features open these by the route, or by a name where they can't import it. */
  routes?: Record<string, Route<never>>;
  /** Hooks that run, whichever screen is in front, for as long as a signed-in root stands. The first screen comes first. */
  rootDuties?: (() => void)[];
  /** The same, for what is seen beside the first screen. They begin with the root. */
  frameDuties?: (() => void)[];
  /** Called once, before the stored state is back: the place for `onAppStart`, `onLogout` and the like. */
  addListeners?: () => unknown;
}

/** The `shared` folder of a feature has a place among the imports, and nothing to register. */
type SharedPart = `${string}/shared`;

export type FeatureList = readonly (Feature | SharedPart)[];

export function registerFeatures(list: FeatureList): void {
  const features = list.filter((entry) => typeof entry !== 'string');
  for (const { routes = {}, rootDuties = [], frameDuties = [], addListeners } of features) {
    for (const route of Object.values(routes)) registerRoute(route);
    for (const useDuty of frameDuties) registerRootDuty(useDuty, { isUrgent: true });
    for (const useDuty of rootDuties) registerRootDuty(useDuty);
    addListeners?.();
  }
}
