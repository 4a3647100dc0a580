/*
 * Works out from the state and the window which root should stand, and changes nothing itself. The
 * first case that applies decides: a fatal error, then being signed out, then the room for a split
 * view, with tabs as the remainder.
 */
import type { TabRoute } from '@common/constants/navigation';
import { NavigationLayoutIdentifier } from '@/state/appState/slice';
import { getFatalErrorHasOccurred } from '@/state/appState/selectors';
import { getNavigationPreference } from '@/state/persistentUi/selectors';
import { getForceShowLoggedOutNavigator } from '@/state/register/selectors';
import type { RootState } from '@/state/types';
import { getUserId, getUserIsLoggedIn } from '@/state/user/selectors';
import { wideWindowPx } from '@/theme/tokens';
import { getArrangement } from '../tabs';
import type { CoverName } from './chooseCover';

/** Two equal choices are the same root. */
export interface RootChoice {
  identifier: Exclude<NavigationLayoutIdentifier, CoverName>;
  /** Set for the two signed-in roots only. */
  userId?: string;
  /**
   * Set for the tabbed root only, so a changed arrangement of tabs makes a different root.
   */
  tabs?: TabRoute[];
}

export interface Display {
  /** A tablet or a browser; a phone on its side keeps its tabs. */
  canSplit: boolean;
  width: number;
}

export function chooseRoot(state: RootState, { canSplit, width }: Display): RootChoice {
  if (getFatalErrorHasOccurred(state)) return { identifier: NavigationLayoutIdentifier.Error };
  // The forced flag wins even over a signed-in user; without `userId`, `openWaitingLink` treats
  // the root as signed out.
  if (getForceShowLoggedOutNavigator(state) || !getUserIsLoggedIn(state))
    return { identifier: NavigationLayoutIdentifier.LoggedOut };

  const userId = String(getUserId(state));
  // A width of exactly `wideWindowPx` already splits. The choice leaves the width out, so resizing
  // on one side of that limit keeps the root.
  if (canSplit && width >= wideWindowPx) return { identifier: NavigationLayoutIdentifier.SplitView, userId };
  const { tabs } = getArrangement(getNavigationPreference(state));
  return { identifier: NavigationLayoutIdentifier.DrawerWithTabs, userId, tabs };
}
