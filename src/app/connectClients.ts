import { noop } from 'es-toolkit';
import { analytics } from '@/lib/analytics/analytics';
import { client } from '@/lib/graphQl/client';
import { connectWriteKeys } from '@/lib/graphQl/writeKeys';
import { appRequests } from '@/lib/links/appRequests';
import { onOutageEnd } from '@/lib/rest/outage';
import { settings } from '@/lib/settings';
import { getFrontId, onLayerEvent } from '@/navigation/layer/events';
import { getItem } from '@/navigation/layer/items';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { navigation } from '@/navigation/navigation';
import { getRouteForName } from '@/navigation/routeRegistry';
import { onLogout } from '@/state/listeners';

/** Joins the clients and analytics, which know no screen, to navigation and the user's coming and going. */
export function connectClients(): void {
  appRequests.connect({ openLogin: () => navigation.navigate('Login'), openLink: handleDeepLink });

  connectWriteKeys(() => getItem(getFrontId() ?? '')?.identity);

  // What failed while the server was out of reach comes back with it, on whichever screen.
  onOutageEnd(() => {
    const failed = [...client.getObservableQueries()].filter((query) => query.getCurrentResult().error);
    for (const query of failed) query.refetch().catch(noop);
  });

  onLayerEvent('didAppear', ({ componentName, passProps: { source } }) => {
    if (!getRouteForName(componentName)) return;
    // Other props may hold passwords and tokens, so only this one is read.
    analytics.screen(componentName, typeof source === 'string' ? { referrer_source: source } : undefined);
  });

  onLogout(analytics.forgetUser);

  const launchedAt = Date.now();
  if (settings.errorReportingDsn) void import('./traceScreens').then((m) => m.traceScreens(launchedAt));
}
