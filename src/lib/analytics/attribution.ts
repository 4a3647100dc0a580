import { isIOS } from '@/platform/device';

import { type EventProperties, getSegmentAnonymousIdAsync, pipeline } from './pipeline';

/** Records an event for advertising attribution alone. */
export function trackWithAppsFlyer(eventName: string, properties?: EventProperties) {
  pipeline.send('attribution', eventName, properties);
}

/** The id by which attribution knows this installation; sign-up sends it along. */
export const getAppsFlyerUIDAsync = () => getSegmentAnonymousIdAsync();

export async function attributeInstall(userId: string | undefined) {
  const anonymousId = await getSegmentAnonymousIdAsync();
  trackWithAppsFlyer('Install Attributed', { s_user_id: userId, s_anonymous_id: anonymousId });
}

/** Conversions are measured by e-mail address on iOS only. */
export function reportConversionEmail(email: string) {
  if (isIOS) trackWithAppsFlyer('Conversion Measured', { email });
}
