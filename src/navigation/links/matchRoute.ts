import { TAB_ROUTES } from '@common/constants/navigation';
import type { AnyRoute } from '../route';
import { getRouteForName, getRoutesByName } from '../routeRegistry';
import { TAB_INFO, TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';

export interface RouteMatch {
  route: AnyRoute;
  params: Record<string, string>;
}

const segmentsOf = (path: string) => path.split('/').filter(Boolean);

/** The parameters of a path that fits a pattern such as "goals/:activeTab?". */
function matchPattern(pattern: string, path: string) {
  const expected = segmentsOf(pattern);
  const given = segmentsOf(path);
  if (given.length > expected.length) return undefined;

  const params: Record<string, string> = {};
  for (const [index, segment] of expected.entries()) {
    const value = given[index];
    if (!segment.startsWith(':')) {
      if (segment !== value) return undefined;
    } else if (value !== undefined) {
      params[segment.replace(/^:|\?$/g, '')] = decodeURIComponent(value);
    } else if (!segment.endsWith('?')) {
      return undefined;
    }
  }
  return params;
}

/** Sorts a literal segment before a parameter, from the left. */
const rank = ({ route }: RouteMatch) =>
  segmentsOf(route.path ?? '')
    .map((segment) => (segment.startsWith(':') ? 'b' : 'a'))
    .join('');

/** The route that a link's path means; failing that, the main screen of the subject that it begins with. */
export function matchRoute(path: string): RouteMatch | undefined {
  const [best] = [...getRoutesByName().values()]
    .flatMap((route) => {
      const params = route.path === undefined ? undefined : matchPattern(route.path, path);
      return params ? [{ route, params }] : [];
    })
    .sort((a, b) => rank(a).localeCompare(rank(b)));
  if (best) return best;

  const tab = TAB_ROUTES.find((candidate) => matchPattern(TAB_INFO[candidate].path, path));
  const route = tab && getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[tab]);
  if (route) return { route, params: {} };

  const [subject, ...rest] = segmentsOf(path);
  return subject && rest.length > 0 ? matchRoute(subject) : undefined;
}
