import { analytics } from '@/lib/analytics/analytics';
import { appRequests } from '@/lib/links/appRequests';
import { onLayerEvent } from '@/navigation/layer/events';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { navigation } from '@/navigation/navigation';
import { getRouteForName } from '@/navigation/routeRegistry';
import { onLogout } from '@/state/listeners';

const LOGIN_ROUTE_NAME = 'Login';

/** Joins the clients and analytics, which know no screen, to navigation and the user's coming and going. */
export function connectClients(): void {
  appRequests.connect({ openLogin: () => navigation.navigate(LOGIN_ROUTE_NAME), openLink: handleDeepLink });

  onLayerEvent('didAppear', ({ componentName, passProps: { source } }) => {
    if (!getRouteForName(componentName)) return;
    // Other props may hold passwords and tokens, so only this one is read.
    analytics.screen(componentName, typeof source === 'string' ? { referrer_source: source } : undefined);
  });

  onLogout(analytics.forgetUser);
}
