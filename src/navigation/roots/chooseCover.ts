import { getFatalErrorHasOccurred, getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getIsConnectedToInternet } from '@/state/netInfo/selectors';
import { getForceShowLoggedOutNavigator, getIsSessionOver } from '@/state/register/selectors';
import type { RootState } from '@/state/types';

export type CoverName = 'Offline' | 'LocalAuth' | 'SessionEnded';

/** What lies over the root and all that is open, which comes back as it was. */
export function chooseCover(state: RootState): CoverName | undefined {
  if (getFatalErrorHasOccurred(state)) return undefined;
  // This screen comes with the app, and can be shown when that of the lock can't be loaded.
  if (!getIsConnectedToInternet(state)) return 'Offline';
  if (getShouldPromptLocalAuth(state) && !getForceShowLoggedOutNavigator(state)) return 'LocalAuth';
  return getIsSessionOver(state) ? 'SessionEnded' : undefined;
}
