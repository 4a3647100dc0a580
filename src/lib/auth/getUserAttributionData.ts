import { getAppsFlyerUIDAsync, getSegmentAnonymousIdAsync } from '../analytics/analytics';
import { getDeviceUUID } from '../rest/deviceUUID';
import type { UserAttributionData } from '../rest/userApi';

/** The ids that go with every call that may create an account. */
export async function getUserAttributionData(): Promise<UserAttributionData> {
  return {
    signup_apps_flyer_id: await getAppsFlyerUIDAsync(),
    anonymous_id: await getSegmentAnonymousIdAsync(),
    device_id: await getDeviceUUID(),
  };
}
