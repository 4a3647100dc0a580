import { isPlainObject, noop } from 'es-toolkit';
import { getStoredState } from 'redux-persist';

import { withdrawAlerts } from '@/platform/alert';
import { onStorageChangedElsewhere } from '@/platform/otherTabs';
import { restartApp } from '@/platform/restart';
import { storage } from '@/platform/storage';

import type { AppStore } from '../types';
import { getUserToken } from '../user/selectors';
import { logout } from '../user/slice';
import { readStoredToken } from './storedToken';

async function hasStoredUser() {
  const record: unknown = await getStoredState({ key: 'root', storage });
  return isPlainObject(record) && isPlainObject(record.user) && Boolean(record.user.id);
}

/** A browser has one sign-in for all its tabs: this one ends its own, or starts again with the new one. */
export function followOtherTabs({ dispatch, getState }: AppStore) {
  async function follow() {
    const token = (await readStoredToken()) ?? '';
    if (token === getUserToken(getState())) return;
    if (!token) {
      // They outlive the screens, and ask about the household that has just been left.
      withdrawAlerts();
      dispatch(logout());
      return;
    }
    // The user is stored a moment after the token, and a launch removes a token that has none.
    if (await hasStoredUser()) restartApp();
  }
  onStorageChangedElsewhere(() => void follow().catch(noop));
}
