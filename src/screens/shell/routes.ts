/*
 * Declares the shell's screens as routes, with the names they are opened by and their header,
 * gesture and background options. Some components are imported outright, and the rest are wrapped
 * so that their code is loaded on demand.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { disableGestures, hideHeader } from '@/navigation/presets';
import { DrawerMenu } from './DrawerMenu';
import { FatalErrorScreen } from './FatalErrorScreen';
import { OfflineScreen } from './OfflineScreen';

// These three come with the app: the first is part of the first screen, and the others show when nothing can be loaded.
export const DrawerMenuRoute = createNavigationRoute(DrawerMenu, {
  routeName: 'DrawerMenu',
  backgroundColor: 'background.primary',
  options: hideHeader,
});

/**
 * Without a header, gestures or tabs, the ways on are those the screen itself offers.
 */
export const ErrorScreenRoute = createNavigationRoute(FatalErrorScreen, {
  routeName: 'ErrorScreen',
  title: 'Error',
  backgroundColor: 'navy',
  options: { ...hideHeader, ...disableGestures, bottomTabs: { visible: false } },
});

export const OfflineScreenRoute = createNavigationRoute(OfflineScreen, {
  routeName: 'OfflineScreen',
});

/**
 * The import yields a whole module, so the named component is picked out of it for the lazy
 * wrapper.
 */
export const ErrorFeedbackScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./ErrorFeedbackScreen').then((m) => m.ErrorFeedbackScreen)),
  { routeName: 'ErrorFeedbackScreen', title: 'Send Feedback' },
);

/**
 * Gestures and header are off, so that the screen cannot be swiped away or left by a header
 * button. Its registered name ends in "Route", unlike the component's.
 */
export const AppUpdateRequiredScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AppUpdateRequiredScreen').then((m) => m.AppUpdateRequiredScreen)),
  {
    routeName: 'AppUpdateRequiredRoute',
    title: 'Update required',
    navBarStyle: 'white',
    backgroundColor: 'background.primary',
    options: { ...disableGestures, ...hideHeader },
  },
);

export const SelectSlideOverModalRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectSlideOverModal').then((m) => m.SelectSlideOverModal)),
  { routeName: 'SelectSlideOverModal', options: hideHeader },
);
