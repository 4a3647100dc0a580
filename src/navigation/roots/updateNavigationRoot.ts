import { isEqual } from 'es-toolkit';
import { Dimensions } from 'react-native';
import { holdAlerts } from '@/platform/alert';
import { isTablet, isWeb } from '@/platform/device';
import { getNavigationRootIdentifier } from '@/state/appState/selectors';
import { NavigationLayoutIdentifier, setNavigationRootIdentifier } from '@/state/appState/slice';
import { getIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/selectors';
import { setIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/slice';
import { getStore } from '@/state/storeRef';
import type { RootState } from '@/state/types';
import type { BaseTheme } from '@/theme/Theme';
import { setDefaultOptions } from '../defaultOptions';
import { layer } from '../layer/commands';
import type { Layout } from '../layer/types';
import { openWaitingLink } from '../links/openWaitingLink';
import { openWaitingRequests } from '../waitingRequests';
import { chooseCover } from './chooseCover';
import { chooseRoot, type RootChoice } from './chooseRoot';
import { openPlace, readPlace, readTabs, returnToTabs } from './place';
import { coverLayout, drawerWithTabsLayout, errorLayout, loggedOutLayout, splitViewLayout } from './rootLayouts';
import { getShown, setShown, type Shown } from './shownRoot';

function buildLayout({ identifier, userId = '', tabs = [] }: RootChoice, theme: BaseTheme): Layout {
  switch (identifier) {
    case NavigationLayoutIdentifier.Error:
      return errorLayout(theme);
    case NavigationLayoutIdentifier.LoggedOut:
      return loggedOutLayout(theme);
    case NavigationLayoutIdentifier.SplitView:
      return splitViewLayout(theme);
    case NavigationLayoutIdentifier.DrawerWithTabs:
      return drawerWithTabsLayout(theme, tabs, userId);
  }
}

function choose(state: RootState, shown: Shown | undefined): Shown {
  const cover = chooseCover(state);
  const root = chooseRoot(state, { canSplit: isTablet || isWeb, width: Dimensions.get('window').width });
  if (!shown?.root) return { cover, root: cover ? undefined : root };
  // Nothing is made anew under a cover, where a tablet takes pictures of itself at other sizes, or around a changed form.
  const isSamePerson = root.userId !== undefined && root.userId === shown.root.userId;
  const isKept = isSamePerson && !isEqual(root, shown.root) && (cover || layer.hasChangedScreen());
  return { cover, root: isKept ? shown.root : root };
}

/** Of the last root of this person that had tabs. */
let leftTabs: ReturnType<typeof readTabs> = new Map();

function replaceRoot(before: RootChoice | undefined, root: RootChoice, theme: BaseTheme) {
  const isSamePerson = root.userId !== undefined && root.userId === before?.userId;
  // With only a new tab list, the layer keeps the stacks itself.
  const isOtherLayout = isSamePerson && root.identifier !== before.identifier;
  const place = isOtherLayout ? readPlace() : [];
  if (!isSamePerson) leftTabs = new Map();
  else if (isOtherLayout && before.tabs) leftTabs = readTabs();
  // Turning a tablet or resizing a window must not close the form that someone is filling in.
  layer.setRoot(buildLayout(root, theme), { keepModals: isSamePerson });
  if (isOtherLayout && root.tabs) returnToTabs(leftTabs);
  openPlace(place, theme);
}

/**
 * Shows the root and the cover that the state calls for, if they don't stand yet, and then what waited for them.
 * The command is given in the caller's turn, so a modal opened right after a log-out lands on the new root.
 */
export function updateNavigationRoot(theme: BaseTheme) {
  const { dispatch, getState } = getStore();
  const before = getShown();
  const { root, cover } = choose(getState(), before);
  const isOtherRoot = !isEqual(root, before?.root);

  // Before any dispatch, each of which leads back here.
  if (isOtherRoot || cover !== before?.cover) setShown({ root, cover });
  if (cover !== before?.cover) {
    layer.setCover(cover && coverLayout(cover, theme));
    holdAlerts(cover !== undefined);
  }
  if (root && isOtherRoot) {
    replaceRoot(before?.root, root, theme);
    if (getIsIpadSplitViewCollapsed(getState())) dispatch(setIsIpadSplitViewCollapsed(false));
  }
  if (root && getNavigationRootIdentifier(getState()) !== root.identifier)
    dispatch(setNavigationRootIdentifier(root.identifier));
  openWaitingLink(theme);
  openWaitingRequests();
}

/** Does nothing before start-up has set the first root, so that no balance is drawn ahead of the lock. */
export function updateNavigationRootIfNecessary(theme: BaseTheme) {
  if (getShown()) updateNavigationRoot(theme);
}

/** What is on screen follows by itself, since its colours are light and dark pairs; this is for what comes next. */
export function refreshCurrentRootTheme(theme: BaseTheme) {
  setDefaultOptions(theme);
}
