import type { AnyRoute } from '@/navigation/route';

/** A story module's component, if it is a route. */
export const asRoute = (component: unknown) =>
  typeof component === 'function' && 'routeName' in component ? (component as AnyRoute) : undefined;
