/*
 * Queries whether the member has synced accounts and, if so, dispatches the permission request,
 * which stores an answer other than Unknown.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { settings } from '@/lib/settings';
import { getNotificationsEnabled } from '@/state/device/selectors';
import { NotificationPermissionsState } from '@/state/device/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { getUserToken } from '@/state/user/selectors';
import { Common_GetHasSyncedAccountsDocument } from '@common/generated/graphql';
import { requestNotificationPermissions } from './thunks';

/** Asks once there is something to be notified of. */
export function useFirstPushPermissionRequest() {
  const dispatch = useDispatch();
  const token = useSelector(getUserToken);
  // Once the thunk has stored Enabled or Disabled this turns true, and the query is skipped from
  // then on.
  const wasAsked = useSelector(getNotificationsEnabled) !== NotificationPermissionsState.Unknown;

  useQuery(Common_GetHasSyncedAccountsDocument, {
    skip: !settings.isPushOn || !token || wasAsked,
    onCompleted({ hasAccounts }) {
      if (hasAccounts) void dispatch(requestNotificationPermissions());
    },
  });
}
