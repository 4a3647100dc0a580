import { Platform } from 'react-native';
import { ignoreSecondClick } from '@/platform/cancelPress';
import { endDetour, getShape, menuState, tabsState, toPage, toRoute, withPop, withTabsOf, type Shape } from './build';
import { isRootNew } from './changes';
import { commit, readTree, withTree } from './container';
import { leaveEntry, syncHistory } from './history';
import { getItem, getOptions, isChanged, mergeItemOptions, mergeItemProps } from './items';
import { addOverlay, removeOverlays, replaceCover } from './overlays';
import { prepareLayout } from './processors';
import {
  editState,
  firstScreenOf,
  frontOf,
  idOf,
  pathTo,
  screensOf,
  stackOf,
  trimGonePages,
  withRoutes,
  type Tree,
  type TreeRoute,
} from './tree';
import { CommandName, type Layout, type Options, type Props } from './types';

function editStack(id: string, edit: (routes: TreeRoute[]) => TreeRoute[]) {
  withTree((tree) => {
    const stack = stackOf(tree, id);
    if (!stack) return;
    const edited = editState(tree, stack.key, () => withRoutes(stack, edit(stack.routes)));
    commit(endDetour(edited, { leadsBack: false }));
  });
}

function nearest(tree: Tree, id: string, kind: Shape['kind']) {
  return pathTo(tree, id).findLast(({ route }) => getShape(idOf(route))?.kind === kind)?.route;
}

function selectTab(id: string, index: number) {
  withTree((tree) => {
    const tabs = nearest(tree, id, 'tabs')?.state;
    if (tabs?.routes[index]) commit(editState(tree, tabs.key, () => tabsState(tabs.key, tabs.routes, index)));
  });
}

function setMenuOpen(id: string, isOpen: boolean) {
  withTree((tree) => {
    const menu = nearest(tree, id, 'menu')?.state;
    const center = menu?.routes[0];
    if (menu && center) commit(editState(tree, menu.key, () => menuState(menu.key, center, isOpen)));
  });
}

const readScreens = (ids: string[]) =>
  ids.flatMap((id) => {
    const { name, passProps = {}, identity } = getItem(id) ?? {};
    return name ? { id, name, passProps, identity } : [];
  });

const listStack = (page: TreeRoute | undefined) =>
  readScreens((stackOf(readTree(), frontOf(page) ?? '')?.routes ?? []).map(idOf));

/** The commands run in the order called. One that is aimed at a screen that has gone does nothing. */
export const layer = {
  /**
   * Another root closes modals and overlays, unless `keepModals` is set. A side menu with the id of the one
   * that stands is the same root: only its tab list changes.
   */
  setRoot(root: Layout, { keepModals = false } = {}) {
    const layout = prepareLayout(root, CommandName.SetRoot);
    withTree((tree) => {
      const [current, ...modals] = tree.routes;
      if (current && idOf(current) === layout.sideMenu?.id) {
        return commit(withRoutes(tree, [withTabsOf(current, layout), ...modals]));
      }
      if (!keepModals) removeOverlays();
      commit(withRoutes(tree, [toPage(layout, { isRoot: true }), ...(keepModals ? modals : [])]));
    });
  },

  /** `id` names a stack or one of its screens, here and below. */
  push(id: string, pushed: Layout) {
    const layout = prepareLayout(pushed, CommandName.Push);
    editStack(id, (routes) => [...routes, toRoute(layout)]);
  },

  /** Pushes onto the stack that is in front within the root, whatever modals cover it. */
  pushOntoRoot(pushed: Layout) {
    const layout = prepareLayout(pushed, CommandName.Push);
    withTree((tree) => {
      const stack = stackOf(tree, frontOf(tree.routes[0]) ?? '');
      if (stack) commit(editState(tree, stack.key, () => withRoutes(stack, [...stack.routes, toRoute(layout)])));
    });
  },

  /** Pushes onto the first tab's stack and selects that tab. Back then leads to the tab that was left. */
  pushOntoFirstTab(id: string, pushed: Layout) {
    const layout = prepareLayout(pushed, CommandName.Push);
    withTree((tree) => {
      const tabs = nearest(tree, id, 'tabs')?.state;
      const [first, ...others] = tabs?.routes ?? [];
      if (!tabs || !first?.state) return;
      const route = toRoute(layout);
      const stack = withRoutes(first.state, [...first.state.routes, route]);
      const next = tabsState(tabs.key, [{ ...first, state: stack }, ...others], 0);
      const detour = tabs.index > 0 ? { screenId: idOf(route), tabKey: tabs.routes[tabs.index]?.key } : tabs.detour;
      commit(editState(tree, tabs.key, () => ({ ...next, detour })));
    });
  },

  pop(id: string) {
    ignoreSecondClick();
    withTree((tree) => {
      const popped = withPop(tree, id);
      if (popped) commit(popped);
    });
  },

  popToRoot(id: string) {
    editStack(id, (routes) => routes.slice(0, 1));
  },

  setStackRoot(id: string, root: Layout) {
    const layout = prepareLayout(root, CommandName.SetStackRoot);
    editStack(id, () => [toRoute(layout)]);
  },

  showModal(modal: Layout) {
    const layout = prepareLayout(modal, CommandName.ShowModal);
    withTree((tree) => commit(withRoutes(tree, [...tree.routes, toPage(layout)])));
  },

  /** Closes the modal that holds the screen, with all that was pushed in it. */
  dismissModal(id: string) {
    ignoreSecondClick();
    withTree((tree) => {
      const page = pathTo(tree, id)[0]?.route;
      if (!page?.params || page.params.gone || page === tree.routes[0]) return;
      // iOS cannot take a sheet out from under another: it stays, marked, until those above it have gone.
      const replacement = Platform.OS === 'ios' ? [{ ...page, params: { ...page.params, gone: true } }] : [];
      commit(withRoutes(tree, trimGonePages(tree.routes.flatMap((route) => (route === page ? replacement : [route])))));
    });
  },

  dismissAllModals() {
    withTree((tree) => {
      if (tree.routes.length > 1) commit(withRoutes(tree, tree.routes.slice(0, 1)));
    });
  },

  /** Draws a component above everything and gives its id. Its outer view must let touches pass ("box-none"). */
  showOverlay(overlay: Layout): Promise<string> {
    const { component } = prepareLayout(overlay, CommandName.ShowOverlay);
    if (!component) return Promise.reject(new Error('An overlay is a single component.'));
    return Promise.resolve(addOverlay(component));
  },

  dismissOverlay(id: string) {
    removeOverlays([id]);
  },

  /**
   * Lays a screen over everything, also over system modals, or takes it away again. What lies beneath goes on as it is,
   * but nobody can see or reach it.
   */
  setCover(cover?: Layout) {
    replaceCover(cover && prepareLayout(cover, CommandName.ShowOverlay).component);
    syncHistory();
  },

  updateProps(id: string, props: Props) {
    withTree(() => mergeItemProps(id, props));
  },

  mergeOptions(id: string, options: Options) {
    const { currentTabIndex, ...bottomTabs } = options.bottomTabs ?? {};
    const { visible, ...left } = options.sideMenu?.left ?? {};
    if (currentTabIndex !== undefined) selectTab(id, currentTabIndex);
    if (visible !== undefined) setMenuOpen(id, visible);
    withTree((tree) => {
      const split = options.splitView && nearest(tree, id, 'split');
      if (split) mergeItemOptions(idOf(split), { splitView: options.splitView });
      mergeItemOptions(id, { ...options, bottomTabs, sideMenu: { left } });
    });
  },

  /** The screens of the stack that is in front within the root, bottom first. */
  getRootScreens: () => listStack(readTree()?.routes[0]),

  /** The first screen of each tab. */
  getTabScreens(id: string) {
    const tree = readTree();
    return readScreens((tree && nearest(tree, id, 'tabs')?.state?.routes)?.map(firstScreenOf) ?? []);
  },

  /** The screens of the stack in front, which may be a modal's. */
  getFrontScreens: () => listStack(readTree()?.routes.at(-1)),

  /** Opens a screen above the one in front, if that is the one of this name, and tells whether it was. */
  pushAbove(name: string, pushed: Layout) {
    const id = frontOf(readTree()?.routes.at(-1)) ?? '';
    if (getItem(id)?.name !== name) return false;
    layer.push(id, pushed);
    return true;
  },

  /** Stands for the screen in front, also before it is drawn there: a sheet that was dismissed is in front no more. */
  getFrontIdentity: () => getItem(frontOf(readTree()?.routes.at(-1)) ?? '')?.identity,

  /** The browser's Back leads from what is opened next to the screen in front, even if that closes. */
  leaveByLink: leaveEntry,

  isRootNew,

  /** True for a screen that is open, but not the one in front. */
  isCovered(id: string) {
    return getShape(id)?.kind === 'component' && frontOf(readTree()?.routes.at(-1)) !== id;
  },

  /** True while a form is open that someone has changed. */
  hasUnsavedChanges: () => !!readTree()?.routes.flatMap(screensOf).some(isChanged),

  /** True while a modal holds such a form. */
  hasChangedModal: () => !!readTree()?.routes.slice(1).flatMap(screensOf).some(isChanged),

  /** True while the root's own stack holds such a form, and not a modal. */
  hasChangedScreen: () => layer.getRootScreens().some(({ id }) => isChanged(id)),

  /** True while a modal is open that the person is not allowed to leave. */
  isHeldByModal: () =>
    !!readTree()
      ?.routes.slice(1)
      .some((page) => getOptions(frontOf(page)).hardwareBack?.dismissModalOnPress === false),
};
