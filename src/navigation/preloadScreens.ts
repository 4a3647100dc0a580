import { delay } from 'es-toolkit';
import { getRouteForName, getRoutesByName } from './routeRegistry';
import { TAB_ROUTE_TO_STACK_ROUTE } from './tabs';

/** The first screen and its data go first. */
const HEAD_START_MS = 2000;

const whenIdle = () =>
  typeof requestIdleCallback === 'function' ? new Promise((resolve) => requestIdleCallback(resolve)) : delay(100);

/** Loads the screens' bodies one by one while nothing else is going on, the tabs first. */
export async function preloadScreens() {
  await delay(HEAD_START_MS);
  for (const name of new Set([...Object.values(TAB_ROUTE_TO_STACK_ROUTE), ...getRoutesByName().keys()])) {
    const preload = getRouteForName(name)?.preload;
    if (!preload) continue;
    await whenIdle();
    try {
      await preload();
    } catch {
      // Most likely the connection: the rest load when they are opened, and say so if they can't.
      return;
    }
  }
}
