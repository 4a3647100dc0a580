/*
 * Declares three navigation routes: editing account owners in bulk, the walkthrough of shared
 * views, and their set-up. Each screen sits behind a dynamic import, so its module is asked for
 * when the loader runs and not when the routes are read.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

/**
 * The module exports its screen by name, so the loader picks that export out of the loaded module.
 */
export const BulkEditAccountOwnershipModalRoute = createNavigationRoute(
  lazyScreen(() => import('./owners/BulkEditAccountOwnershipModal').then((m) => m.BulkEditAccountOwnershipModal)),
  {
    routeName: 'BulkEditAccountOwnershipModal',
    title: 'Bulk edit account ownership',
    backgroundColor: 'background.page',
  },
);

export const SharedViewsWalkthroughModalRoute = createNavigationRoute(
  lazyScreen(() => import('./sharedViews/SharedViewsWalkthroughModal').then((m) => m.SharedViewsWalkthroughModal)),
  {
    routeName: 'SharedViewsWalkthroughModal',
    title: 'Shared views',
    navBarStyle: 'white',
    backgroundColor: 'background.primary',
  },
);

export const SharedViewsSetupFlowRoute = createNavigationRoute(
  lazyScreen(() => import('./sharedViews/SharedViewsSetupFlow').then((m) => m.SharedViewsSetupFlow)),
  { routeName: 'SharedViewsSetupFlow', title: 'Accounts', backgroundColor: 'background.page' },
);
