import { isEqual } from 'es-toolkit';
import { Dimensions } from 'react-native';
import { isTablet, isWeb } from '@/platform/device';
import { getNavigationRootIdentifier } from '@/state/appState/selectors';
import { NavigationLayoutIdentifier, setNavigationRootIdentifier } from '@/state/appState/slice';
import { getIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/selectors';
import { setIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/slice';
import { getStore } from '@/state/storeRef';
import type { BaseTheme } from '@/theme/Theme';
import { setDefaultOptions } from '../defaultOptions';
import { layer } from '../layer/commands';
import type { Layout } from '../layer/types';
import { openWaitingLink } from '../links/openWaitingLink';
import { openWaitingRequests } from '../waitingRequests';
import { chooseRoot, type RootChoice } from './chooseRoot';
import { forgetPlace, rememberPlace, returnToPlace } from './lastPlace';
import {
  drawerWithTabsLayout,
  errorLayout,
  localAuthLayout,
  loggedOutLayout,
  offlineLayout,
  splitViewLayout,
} from './rootLayouts';
import { getShownRoot, setShownRoot } from './shownRoot';

function buildLayout({ identifier, userId = '', tabs = [] }: RootChoice, theme: BaseTheme): Layout {
  switch (identifier) {
    case NavigationLayoutIdentifier.Error:
      return errorLayout(theme);
    case NavigationLayoutIdentifier.Offline:
      return offlineLayout(theme);
    case NavigationLayoutIdentifier.LocalAuth:
      return localAuthLayout(theme);
    case NavigationLayoutIdentifier.LoggedOut:
      return loggedOutLayout(theme);
    case NavigationLayoutIdentifier.SplitView:
      return splitViewLayout(theme);
    case NavigationLayoutIdentifier.DrawerWithTabs:
      return drawerWithTabsLayout(theme, tabs, userId);
  }
}

function replaceRoot(shown: RootChoice | undefined, root: RootChoice, theme: BaseTheme) {
  // With only a new tab list, the layer keeps the stacks itself.
  if (shown?.userId !== undefined && shown.identifier !== root.identifier) rememberPlace(shown.userId);
  if (root.identifier === NavigationLayoutIdentifier.LoggedOut) forgetPlace();

  // Turning a tablet or resizing a window must not close the form that someone is filling in.
  layer.setRoot(buildLayout(root, theme), { keepModals: root.userId !== undefined && root.userId === shown?.userId });
  if (root.userId !== undefined) returnToPlace(root.userId, theme);
}

/**
 * Shows the root that the state calls for, if it is not the one that stands, and then what waited for it.
 * The command is given in the caller's turn, so a modal opened right after a log-out lands on the new root.
 */
export function updateNavigationRoot(theme: BaseTheme) {
  const { dispatch, getState } = getStore();
  const shown = getShownRoot();
  const root = chooseRoot(getState(), { canSplit: isTablet || isWeb, width: Dimensions.get('window').width });

  if (!isEqual(root, shown)) {
    // Before any dispatch, each of which leads back here.
    setShownRoot(root);
    replaceRoot(shown, root, theme);
    if (getIsIpadSplitViewCollapsed(getState())) dispatch(setIsIpadSplitViewCollapsed(false));
  }
  if (getNavigationRootIdentifier(getState()) !== root.identifier)
    dispatch(setNavigationRootIdentifier(root.identifier));
  openWaitingLink(theme);
  openWaitingRequests();
}

/** Does nothing before start-up has set the first root, so that no balance is drawn ahead of the lock. */
export function updateNavigationRootIfNecessary(theme: BaseTheme) {
  if (getShownRoot()) updateNavigationRoot(theme);
}

/** What is on screen follows by itself, since its colours are light and dark pairs; this is for what comes next. */
export function refreshCurrentRootTheme(theme: BaseTheme) {
  setDefaultOptions(theme);
}
