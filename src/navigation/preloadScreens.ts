import { delay } from 'es-toolkit';
import { TabRoute } from '@common/constants/navigation';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { getRouteForName, getRoutesByName } from './routeRegistry';
import { TAB_ROUTE_TO_STACK_ROUTE } from './tabs';

/** The first screen and its data go first, for this long at most. */
const HEAD_START_MS = 2000;

const whenIdle = () =>
  typeof requestIdleCallback === 'function' ? new Promise((resolve) => requestIdleCallback(resolve)) : delay(100);

const whenDashboardIsReady = () =>
  new Promise<void>((resolve) => {
    events.addListener(ALL_WIDGETS_READY, function finish() {
      events.removeListener(ALL_WIDGETS_READY, finish);
      resolve();
    });
  });

/** Fetches the dashboard while start-up still waits for other things. After a failure, the screen tries again. */
export function preloadDashboard() {
  const route = getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[TabRoute.Dashboard]);
  route?.preload?.().catch(() => undefined);
}

/** Loads the screens' bodies one by one while nothing else is going on, the tabs first. */
export async function preloadScreens() {
  await Promise.race([whenDashboardIsReady(), delay(HEAD_START_MS)]);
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
