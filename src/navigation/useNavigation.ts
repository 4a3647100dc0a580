/*
 * Gives a screen the commands to open others and to close itself, bound to its own `componentId`.
 * Opening runs through `opener`, which checks the privacy gate, builds a layout from the route and
 * hands it to `layer`; the by-name variants first look the route up and then take the same path.
 * Closing goes straight to `layer`. `useNavigation` memoizes both groups separately, so that a
 * change concerning one leaves the functions of the other as they were.
 */
import { useMemo } from 'react';
import { captureMessage } from '@/lib/errors/errorService';
import { ignoreSecondClick } from '@/platform/cancelPress';
import { getIsIpadSplitView, getNavigationRootIdentifier } from '@/state/appState/selectors';
import { useSelector } from '@/state/hooks';
import type { BaseTheme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import { layer } from './layer/commands';
import { CommandName, type Layout, type Options } from './layer/types';
import { makeLayoutComponentFromRoute, makeStackLayout } from './layouts';
import type { RouteName, RouteProps } from './namedRoutes';
import { useNavigationContext } from './NavigationContext';
import { passesPrivacyGate } from './privacyGate';
import type { AnyRoute, PassProps, Route } from './route';
import { getRouteForName } from './routeRegistry';
import { fromScreen } from './waitingRequests';

interface OpenOptions extends Options {
  /** Gives the screen a stack of its own. Modals have one unless this is false. */
  stack?: boolean;
}

/** The props may be left out only when the screen needs none. */
type OpenArgs<Props> =
  Partial<PassProps<Props>> extends PassProps<Props>
    ? [passProps?: PassProps<Props>, options?: OpenOptions]
    : [passProps: PassProps<Props>, options?: OpenOptions];
/**
 * `NoInfer` lets the route alone decide `Props`; the passed props are then checked against it
 * rather than widening it.
 */
type OpenRoute = <Props>(route: Route<Props>, ...args: OpenArgs<NoInfer<Props>>) => void;
type OpenByName = <Name extends RouteName>(name: Name, ...args: OpenArgs<RouteProps[Name]>) => void;
/**
 * The loose form used inside this module. The casts in `createOpeners` give callers back the
 * strict types.
 */
type OpenAnyRoute = (route: AnyRoute, passProps?: object, options?: OpenOptions) => void;

function opener(theme: BaseTheme, hasStack: boolean, show: (layout: Layout) => void): OpenAnyRoute {
  // `stack` is taken out here, so the remaining options can go to the layout as they are.
  return (route, passProps, { stack = hasStack, ...options } = {}) => {
    // Comes first, so a refused route neither builds a layout nor affects the handling of a second
    // click.
    if (!passesPrivacyGate(route.routeName)) return;
    ignoreSecondClick();
    const component = makeLayoutComponentFromRoute(route, { theme, passProps, options });
    show(stack ? { stack: makeStackLayout(component) } : { component });
  };
}

function byName(open: OpenAnyRoute): OpenByName {
  return (name, passProps?: object, options?: OpenOptions) => {
    // Looked up at each call, not when the opener is made, so a route registered in the meantime
    // is found.
    const route = getRouteForName(name);
    if (route) open(route, passProps, options);
    else captureMessage(`Route with name ${name} not found.`, { level: 'error' });
  };
}

function createOpeners(componentId: string, theme: BaseTheme) {
  // A pushed screen joins the stack that the caller is in, so it gets none of its own unless
  // `stack: true` is passed.
  const push = opener(theme, false, (layout) => layer.push(componentId, layout));
  const showModal = opener(theme, true, (layout) => fromScreen(() => layer.showModal(layout)));
  return {
    push: push as OpenRoute,
    forcePush: push as OpenRoute,
    navigate: push as OpenRoute,
    showModal: showModal as OpenRoute,
    /** For a screen whose route can't be imported without a circle. */
    navigateToRouteName: byName(push),
    showModalByName: byName(showModal),
  };
}

/**
 * `isModalRoot` decides what `goBack` does: a modal's first screen has nothing below it to pop to
 * and dismisses the modal, while a screen pushed inside that modal pops.
 */
function createScreenCommands(componentId: string, isModalRoot: boolean) {
  const dismissModal = () => layer.dismissModal(componentId);
  const pop = () => layer.pop(componentId);
  const popToRoot = () => layer.popToRoot(componentId);
  const setDrawerVisible = (visible: boolean) => layer.mergeOptions(componentId, { sideMenu: { left: { visible } } });
  return {
    dismissModal,
    dismiss: dismissModal,
    pop,
    popToRoot,
    popToTop: popToRoot,
    /** Closes the screen, whichever way it was shown. */
    goBack: isModalRoot ? dismissModal : pop,
    canCloseModal: () => isModalRoot,
    selectTab: (currentTabIndex: number) => layer.mergeOptions(componentId, { bottomTabs: { currentTabIndex } }),
    openDrawer: () => setDrawerVisible(true),
    closeDrawer: () => setDrawerVisible(false),
  };
}

/**
 * Needs nothing from the calling screen, so it stands outside the hook and keeps one identity for
 * all screens.
 */
const showOverlay = (layout: Layout) => layer.showOverlay(layout);

/** Opens and closes screens on behalf of the calling screen. The operations keep their identity between renders. */
export function useNavigation() {
  const { componentId, commandUsedToShowScreen } = useNavigationContext();
  const theme = useTheme();
  const rootIdentifier = useSelector(getNavigationRootIdentifier);
  const isIpadSplitView = useSelector(getIsIpadSplitView);
  const isModalRoot = commandUsedToShowScreen === CommandName.ShowModal;

  // A new theme renews the openers, since they pass it on to the layouts they build; the closing
  // commands don't depend on it.
  const openers = useMemo(() => createOpeners(componentId, theme), [componentId, theme]);
  const commands = useMemo(() => createScreenCommands(componentId, isModalRoot), [componentId, isModalRoot]);
  // The object itself is new when the split view or root identifier changes, though its functions
  // are not. Effects should therefore depend on the single functions they use.
  return useMemo(
    () => ({ ...openers, ...commands, showOverlay, componentId, isIpadSplitView, rootIdentifier }),
    [openers, commands, componentId, isIpadSplitView, rootIdentifier],
  );
}

export type Navigation = ReturnType<typeof useNavigation>;
