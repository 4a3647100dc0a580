import { isPlainObject, noop } from 'es-toolkit';
import { getStoredState } from 'redux-persist';

import { withdrawAlerts } from '@/platform/alert';
import { onStorageChangedElsewhere } from '@/platform/otherTabs';
import { restartApp } from '@/platform/restart';
import { storage } from '@/platform/storage';

import { followOtherTab, type PersistentUiState } from '../persistentUi/slice';
import type { AppStore } from '../types';
import { getUserToken } from '../user/selectors';
import { logout } from '../user/slice';
import { sharedStorage } from './persistSlice';
import { readStoredToken } from './storedToken';

/** What a tab is busy with. The rest is what a person has chosen, which holds for all of them. */
const OF_ONE_TAB: (keyof PersistentUiState)[] = [
  'assistantState',
  'activeForceRefreshOperationId',
  'forceRefreshOrderedAccounts',
  'forceRefreshRateLimitError',
];
const isShared = (field: string) => !OF_ONE_TAB.some((own) => own === field);

async function hasStoredUser() {
  const record: unknown = await getStoredState({ key: 'root', storage });
  return isPlainObject(record) && isPlainObject(record.user) && Boolean(record.user.id);
}

/**
 * A browser has one sign-in for all its tabs: this one ends its own, or starts again with the new one. What was chosen
 * for the interface holds in all of them too.
 */
export function followOtherTabs({ dispatch, getState }: AppStore) {
  async function followChoices() {
    const changes = await sharedStorage.takeChanges('persist:root', 'persistentUi', isShared);
    if (Object.keys(changes).length === 0) return;
    dispatch(followOtherTab(changes));
    // Amounts are masked as they are formatted, so only a new start reaches those on the screen.
    if ('isPrivacyMode' in changes) restartApp();
  }

  async function follow() {
    const token = (await readStoredToken()) ?? '';
    if (token === getUserToken(getState())) return followChoices();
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
