import { getActAsUserId, getApiUrl } from '@/state/appSettings/selectors';
import { setActAsUserId } from '@/state/appSettings/slice';
import { getStore } from '@/state/storeRef';
import { getUserToken } from '@/state/user/selectors';
import { logout } from '@/state/user/slice';

/** Where requests go at this moment, and in whose name. */
export function getSession() {
  const state = getStore().getState();
  return {
    apiUrl: getApiUrl(state) ?? '',
    token: getUserToken(state),
    actAsUserId: getActAsUserId(state) ?? undefined,
  };
}

export function signOut() {
  getStore().dispatch(logout());
}

/** Answers the end of somebody's access to another's account, whose records must leave the screens. */
export function stopActingAsUser() {
  getStore().dispatch(setActAsUserId(undefined));
  signOut();
}
