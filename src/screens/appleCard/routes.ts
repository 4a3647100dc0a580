/*
 * Defines the routes of the Apple Card screens. Each screen sits behind a dynamic import, so the
 * screens can import these routes to push one another without a circle of static imports.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

export const AppleFinanceKitIntroScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AppleFinanceKitIntroScreen').then((m) => m.AppleFinanceKitIntroScreen)),
  { routeName: 'AppleFinanceKitIntroScreen', title: 'Connect Apple accounts' },
);

export const AppleCardHowToScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AppleCardHowToScreen').then((m) => m.AppleCardHowToScreen)),
  { routeName: 'AppleCardHowToScreen', title: 'Import a statement' },
);

export const AppleCardLoadingScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AppleCardLoadingScreen').then((m) => m.AppleCardLoadingScreen)),
  { routeName: 'AppleCardLoadingScreen', title: 'Import a statement' },
);

/**
 * The loading screen pushes this one, so a back button would lead to an import that is already
 * done.
 */
export const AppleCardSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AppleCardSuccessScreen').then((m) => m.AppleCardSuccessScreen)),
  { routeName: 'AppleCardSuccessScreen', options: hideBackButton },
);
