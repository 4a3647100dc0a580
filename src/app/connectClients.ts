import { noop } from 'es-toolkit';
import { analytics } from '@/lib/analytics/analytics';
import { logAPIError } from '@/lib/errors/reporting';
import { client } from '@/lib/graphQl/client';
import { connectWriteKeys } from '@/lib/graphQl/writeKeys';
import { appRequests } from '@/lib/links/appRequests';
import { fetchWithTimeout } from '@/lib/rest/http';
import { onOutageEnd, onOutageStart } from '@/lib/rest/outage';
import { connectUnsavedInput } from '@/lib/rest/refusedToken';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';
import { layer } from '@/navigation/layer/commands';
import { onLayerEvent } from '@/navigation/layer/events';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { navigation } from '@/navigation/navigation';
import { getRouteForName } from '@/navigation/routeRegistry';
import { deleteCopies } from '@/platform/copies';
import { forgetPictures } from '@/platform/Picture';
import { onLogout } from '@/state/listeners';

const PROBE_INTERVAL_MS = 5000;

/** What failed while the server was out of reach comes back with it, on whichever screen. */
function recoverFromOutages() {
  let probes: ReturnType<typeof setInterval> | undefined;

  // It goes where the queries go, but needs no sign-in and no work.
  function probe() {
    fetchWithTimeout(`${getSession().apiUrl}/graphql`, { method: 'OPTIONS' }, PROBE_INTERVAL_MS).catch(noop);
  }

  onOutageStart(() => {
    probes = setInterval(probe, PROBE_INTERVAL_MS);
  });
  onOutageEnd(() => {
    clearInterval(probes);
    const failed = [...client.getObservableQueries()].filter((query) => query.getCurrentResult().error);
    for (const query of failed) query.refetch().catch(noop);
  });
}

/** Joins the clients and analytics, which know no screen, to navigation and the user's coming and going. */
export function connectClients(): void {
  appRequests.connect({ openLogin: () => navigation.navigate('Login'), openLink: handleDeepLink });

  connectWriteKeys(layer.getFrontIdentity);
  connectUnsavedInput(layer.hasUnsavedChanges);

  recoverFromOutages();

  onLayerEvent('didAppear', ({ componentName, passProps: { source } }) => {
    if (!getRouteForName(componentName)) return;
    // Other props may hold passwords and tokens, so only this one is read.
    analytics.screen(componentName, typeof source === 'string' ? { referrer_source: source } : undefined);
  });

  onLogout(analytics.forgetUser);
  onLogout(() => deleteCopies());
  onLogout(() => void forgetPictures().catch(logAPIError));

  const launchedAt = Date.now();
  if (settings.errorReportingDsn) void import('./traceScreens').then((m) => m.traceScreens(launchedAt));
}
