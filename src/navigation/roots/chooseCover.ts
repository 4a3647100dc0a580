import { AppStateStatus } from '@/platform/appState';
import { getIsLocalAuthenticationEnabled } from '@/state/appSettings/selectors';
import { getAppState, getFatalErrorHasOccurred, getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getIsConnectedToInternet } from '@/state/netInfo/selectors';
import { getForceShowLoggedOutNavigator } from '@/state/register/selectors';
import type { RootState } from '@/state/types';
import { getUserIsLoggedIn } from '@/state/user/selectors';

export type CoverName = 'Offline' | 'LocalAuth' | 'Away';

/** What lies over the root and all that is open, which comes back as it was. */
export function chooseCover(state: RootState): CoverName | undefined {
  if (getFatalErrorHasOccurred(state)) return undefined;
  // This screen comes with the app, and can be shown when that of the lock can't be loaded.
  if (!getIsConnectedToInternet(state)) return 'Offline';
  if (getShouldPromptLocalAuth(state) && !getForceShowLoggedOutNavigator(state)) return 'LocalAuth';
  // Some ways out of the app don't lock it at once, but a return may show nothing before the lock has had its say.
  const isAway = getIsLocalAuthenticationEnabled(state) && getAppState(state) === AppStateStatus.Background;
  return isAway && getUserIsLoggedIn(state) ? 'Away' : undefined;
}
