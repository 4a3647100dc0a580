/*
 * Declares the routes of the two searches for a value to follow. ZillowSyncSection pushes the
 * property route and passes onItemSelect as its prop. The dynamic imports let it refer to the
 * route without importing the screen's module directly.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const ZillowPropertySearchScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./ZillowPropertySearchScreen').then((m) => m.ZillowPropertySearchScreen)),
  {
    routeName: 'ZillowPropertySearchScreen',
    backgroundColor: 'background.primary',
    title: 'Search for property',
    navBarStyle: 'white',
  },
);

export const VehicleSearchScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./VehicleSearchScreen').then((m) => m.VehicleSearchScreen)),
  {
    routeName: 'VehicleSearchScreen',
    backgroundColor: 'background.primary',
    title: 'Search for vehicle',
    navBarStyle: 'white',
  },
);
