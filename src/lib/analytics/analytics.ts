/*
 * Sends product events to the pipeline and the surveys, and leaves a breadcrumb in error reports
 * for tracked ones. `track` and `screen` add the same common properties, read from the store at
 * the moment of the call, so the store must exist before either is used. `identifyUser` and
 * `forgetUser` keep the user in step across error reports, surveys and the pipeline.
 */
import { addBreadcrumb, setReportedUser } from '@/lib/errors/errorService';
import { settings } from '@/lib/settings';
import { clientPlatform } from '@/platform/appInfo';
import { setSegmentAnonymousUserId } from '@/state/analytics/slice';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getStore } from '@/state/storeRef';

import { attributeInstall } from './attribution';
import { type EventProperties, getSegmentAnonymousIdAsync, pipeline } from './pipeline';
import { identifyUserToSprig, trackWithSprig } from './surveys';

export { getAppsFlyerUIDAsync, reportConversionEmail, trackWithAppsFlyer } from './attribution';
export { type EventProperties, getSegmentAnonymousIdAsync } from './pipeline';
export { clientPlatform };

type IdentifiedUser = {
  external_id?: string | null;
  email?: string;
  name?: string;
  is_demo?: boolean;
};

/**
 * The common values follow the spread, so they replace whatever a caller passes under the same
 * names.
 */
const withCommonProperties = (properties?: EventProperties): EventProperties => ({
  ...properties,
  client_platform: clientPlatform,
  demoMode: getIsPrivacyMode(getStore().getState()),
});

/** Records a product event, named from the tables of `@common/constants/analytics`. */
export function track(eventName: string, properties?: EventProperties) {
  const data = withCommonProperties(properties);
  pipeline.send('track', eventName, data);
  trackWithSprig(eventName, data);
  // The address is taken out for the breadcrumb alone; the pipeline and the surveys have received
  // `data` whole.
  const { email: _email, ...impersonal } = data;
  addBreadcrumb({ message: eventName, category: 'track', data: impersonal });
}

/** Records a screen view. Routes get theirs by themselves; call it for sheets and steps. */
function screen(name: string, properties?: EventProperties) {
  const data = withCommonProperties(properties);
  pipeline.send('screen', name, data);
  // The prefix keeps a screen view apart from a tracked event of the same name.
  trackWithSprig(`Screen: ${name}`, data);
}

function identifyUser(user?: IdentifiedUser | null) {
  const { external_id, email, name, is_demo } = user ?? {};
  // Returns before anything is sent or set, so a demo account leaves no trace even when it has an
  // id.
  if (is_demo) return;

  const userId = external_id ?? undefined;
  pipeline.send('track', 'Mobile Identify User', { userId, email });
  // Without an id, as when called with null, the event above and the attribution below still go
  // out, but no user is set anywhere.
  if (userId) {
    setReportedUser({ id: userId, email, username: name });
    identifyUserToSprig(userId, email);
    pipeline.identify(userId, { email, name });
  }
  // Not awaited, because it first has to wait for the anonymous id.
  void attributeInstall(userId);
}

/** After a log-out, nothing more is put down to the user who left. */
function forgetUser() {
  setReportedUser(undefined);
  identifyUserToSprig();
  pipeline.forgetUser();
}

async function initialize() {
  // Lifecycle tracking is loaded only when an analytics address is configured. It is not awaited,
  // so `initialize` can finish before the session has been entered.
  if (settings.analyticsUrl) void import('./lifecycle').then(({ followLifecycle }) => followLifecycle());
  const anonymousId = await getSegmentAnonymousIdAsync();
  getStore().dispatch(setSegmentAnonymousUserId(anonymousId));
}

export const analytics = { initialize, identifyUser, forgetUser, track, screen };
