/*
 * Ties push notifications to app start, return to the foreground and login.
 */
import { AppStateStatus } from '@/platform/appState';
import { push } from '@/platform/push';
import { onAppStart, onAppStatus, onLogin } from '@/state/listeners';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { notifications } from './notifications';
import { checkNotificationPermissions } from './thunks';

export function addListeners() {
  push.showInForeground();

  onAppStart(async (_, { dispatch, getState }) => {
    // Not awaited, so `configure` begins without waiting for the permission check.
    if (getUserIsLoggedIn(getState())) void dispatch(checkNotificationPermissions());
    await notifications.configure();
  });

  onAppStatus(AppStateStatus.Active, async (_, { dispatch }) => {
    notifications.clearNotificationsBadge();
    await dispatch(checkNotificationPermissions());
  });

  // A token already sent for an earlier sign-in would otherwise be skipped.
  onLogin(() => notifications.registerAfresh());
}
