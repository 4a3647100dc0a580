import type { features } from '@/app/features';
import type { Route } from './route';

type Values<Holder> = Holder[keyof Holder];
type RoutesOf<Feature> = Feature extends { routes: infer Routes } ? Values<Routes> : never;
type PropsOf<Built> = Built extends Route<infer Props, string> ? Props : never;

type BuiltRoute = Extract<RoutesOf<(typeof features)[number]>, { routeName: string }>;
/** The props of every screen, by the name of its route. */
export type RouteProps = {
  // A plain `string` among the names would let every name pass.
  [Built in BuiltRoute as string extends Built['routeName'] ? never : Built['routeName']]: PropsOf<Built>;
};

export type RouteName = keyof RouteProps;
