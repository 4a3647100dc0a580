/*
 * Keeps the app's record of the notification permission in step with the system, and marks
 * notifications as seen. One thunk reads the system's answer and another asks for it; both store
 * Enabled or Disabled in the device slice and report the outcome to analytics. The third deals
 * with the badge and leaves the permission alone.
 */
import { track } from '@/lib/analytics/analytics';
import { logAPIError } from '@/lib/errors/reporting';
import { getNotificationsEnabled } from '@/state/device/selectors';
import { NotificationPermissionsState, setNotificationsEnabled } from '@/state/device/slice';
import type { AppThunk } from '@/state/types';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { PushNotificationEventNames as Events } from '@common/constants/analytics';
import { notifications } from './notifications';

const { Enabled, Disabled } = NotificationPermissionsState;

/** Follows a change made in the system's settings. Someone who was never asked stays "Unknown", so that they will be. */
export const checkNotificationPermissions = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  const isGranted = await notifications.checkPermissions();
  const wasGranted = getNotificationsEnabled(getState()) === Enabled;
  // Unknown with a grant becomes Enabled, and Enabled with a refusal becomes Disabled. Unknown
  // with a refusal compares false to false, so nothing is stored or tracked.
  if (isGranted !== wasGranted) {
    dispatch(setNotificationsEnabled(isGranted ? Enabled : Disabled));
    track(isGranted ? Events.PushNotificationSystemPermissionGranted : Events.PushNotificationSystemPermissionDenied);
  }
  return isGranted;
};

export const requestNotificationPermissions =
  (): AppThunk<Promise<NotificationPermissionsState>> => async (dispatch) => {
    track(Events.PushNotificationPermissionRequested);
    const isGranted = await notifications.requestPermissions();
    // Not awaited, so the new state and the caller don't wait for the token's registration.
    if (isGranted) void notifications.fetchAndRegisterDevicePushToken();

    const state = isGranted ? Enabled : Disabled;
    dispatch(setNotificationsEnabled(state));
    track(isGranted ? Events.PushNotificationPermissionGranted : Events.PushNotificationPermissionDenied);
    return state;
  };

/** Clears the icon's badge, and tells the server that all notifications have been seen. */
export const clearNotificationBadgeNumber =
  (): AppThunk =>
  async (_dispatch, getState, { api }) => {
    notifications.clearNotificationsBadge();
    // A failed update is logged and not thrown; the badge is already cleared by then.
    if (getUserIsLoggedIn(getState())) await api.notification.batchUpdate({ seen: true }).catch(logAPIError);
  };
