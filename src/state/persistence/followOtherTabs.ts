import { isPlainObject, noop } from 'es-toolkit';
import { getStoredState } from 'redux-persist';

import { followEndOfToken } from '@/lib/rest/refusedToken';
import { withdrawAlerts } from '@/platform/alert';
import { onStorageChangedElsewhere } from '@/platform/otherTabs';
import { restartApp } from '@/platform/restart';
import { storage } from '@/platform/storage';

import { getIsPrivacyMode } from '../persistentUi/selectors';
import { followOtherTab, type PersistentUiState } from '../persistentUi/slice';
import type { AppStore } from '../types';
import { getUserToken } from '../user/selectors';
import { sharedStorage } from './persistSlice';
import { readStoredToken } from './storedToken';

/** What a tab is busy with. The rest is what a person has chosen, which holds for all of them. */
const OF_ONE_TAB: (keyof PersistentUiState)[] = [
  'assistantState',
  'activeForceRefreshOperationId',
  'forceRefreshOrderedAccounts',
  'forceRefreshRateLimitError',
];
/** Amounts are masked as they are formatted, so only a new start follows it. */
const BY_RESTART: keyof PersistentUiState = 'isPrivacyMode';
const LOOK_AGAIN_MS = 1000;

const isTaken = (field: string) => field !== BY_RESTART && !OF_ONE_TAB.some((own) => own === field);

async function readStored(slice: 'user' | 'persistentUi') {
  const record: unknown = await getStoredState({ key: 'root', storage });
  const stored: unknown = isPlainObject(record) ? record[slice] : undefined;
  return isPlainObject(stored) ? stored : {};
}

/**
 * A browser has one sign-in for all its tabs: this one ends its own, or starts again with the new one. What was chosen
 * for the interface holds in all of them too. `hasUnsavedInput` tells whether a new start would lose something.
 */
export function followOtherTabs({ dispatch, getState }: AppStore, hasUnsavedInput: () => boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function followPrivacyMode(): Promise<void> {
    clearTimeout(timer);
    const stored = Boolean((await readStored('persistentUi'))[BY_RESTART]);
    if (stored === getIsPrivacyMode(getState())) return;
    if (!hasUnsavedInput()) return restartApp();
    timer = setTimeout(() => void followPrivacyMode().catch(noop), LOOK_AGAIN_MS);
  }

  async function followChoices() {
    const changes = await sharedStorage.takeChanges('persist:root', 'persistentUi', isTaken);
    if (Object.keys(changes).length > 0) dispatch(followOtherTab(changes));
    await followPrivacyMode();
  }

  async function follow() {
    const token = (await readStoredToken()) ?? '';
    const ownToken = getUserToken(getState());
    if (token === ownToken) return followChoices();
    if (!token) {
      // They outlive the screens, and ask about the household that has just been left.
      withdrawAlerts();
      return followEndOfToken(ownToken);
    }
    // The user is stored a moment after the token, and a launch removes a token that has none.
    if ((await readStored('user')).id) restartApp();
  }
  onStorageChangedElsewhere(() => void follow().catch(noop));
}
