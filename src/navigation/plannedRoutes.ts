/**
 * The props of screens that others already open and nobody has built. Delete a line when you build its screen: the
 * type check then names each `isRouteRegistered` that has become needless.
 */
export type PlannedRoutes = Record<never, object>;
