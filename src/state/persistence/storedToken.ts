import { captureException } from '@/lib/errors/errorService';
import { credentials } from '@/platform/credentials';

import { getIsStoreRehydrated } from '../appState/selectors';
import type { AppStore } from '../types';
import { getUserIsLoggedIn, getUserToken } from '../user/selectors';

const TOKEN_KEY = 'userToken';

export async function readStoredToken(): Promise<string | null> {
  try {
    return await credentials.getItem(TOKEN_KEY);
  } catch (cause) {
    captureException(new Error('Failed to read the stored token', { cause }));
    return null;
  }
}

/**
 * Mirrors the store's token into the secure storage from the restore on. That also removes a token whose user is gone:
 * the keychain outlives an uninstall. Gives a function that waits for the writes so far.
 */
export function keepTokenStored(store: AppStore): () => Promise<void> {
  let mirrored: string | null | undefined;
  // One after the other, so that a slow write can't bring a token back after the log-out that followed it.
  let writes = Promise.resolve();

  store.subscribe(() => {
    const state = store.getState();
    const token = getUserIsLoggedIn(state) ? getUserToken(state) : null;
    if (!getIsStoreRehydrated(state) || token === mirrored) return;
    // A restored user's token needs no writing; had reading it failed just this once, a write would destroy it.
    const isRestoredUser = mirrored === undefined && token !== null;
    mirrored = token;
    if (isRestoredUser) return;
    writes = writes
      .then(() => (token ? credentials.setItem(TOKEN_KEY, token) : credentials.removeItem(TOKEN_KEY)))
      .catch((cause: unknown) => void captureException(new Error('Failed to store the token', { cause })));
  });

  return () => writes;
}
