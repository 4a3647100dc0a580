import type { AnyRoute } from '../route';

/** Whoever has the address of such a screen can use the token. */
const HOLDS_TOKEN = /:token\b/;

/**
 * The path of a screen as it stands in an address, which `matchRoute` leads back to the screen. Nothing for a route
 * without a path, or with a token in it.
 *
 * @example getAddress(GoalsRoute, { activeTab: 'debt', source: 'menu' }) // "/goals/debt"
 */
export function getAddress({ path }: AnyRoute, passProps: Record<string, unknown> = {}): string | undefined {
  if (path === undefined || HOLDS_TOKEN.test(path)) return undefined;
  let address = '';
  for (const segment of path.split('/')) {
    const [, name, isOptional] = /^:(.+?)(\?)?$/.exec(segment) ?? [];
    const value = name === undefined ? segment : passProps[name];
    if (typeof value === 'string' && value) address += `/${encodeURIComponent(value)}`;
    else if (!isOptional) return undefined;
  }
  return address;
}
