/*
 * Declares the routes of two modals that draw no navigation header. The `import()` stands inside
 * the callback given to `lazyScreen`, so a screen's module isn't pulled in just by importing its
 * route.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const LinkAccountDataProviderSelectionModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./LinkAccountDataProviderSelectionModal').then((m) => m.LinkAccountDataProviderSelectionModal),
  ),
  { routeName: 'LinkAccountDataProviderSelectionModal', options: hideHeader },
);

export const AccountConnectionStatusDetailModalRoute = createNavigationRoute(
  lazyScreen(() => import('./AccountConnectionStatusDetailModal').then((m) => m.AccountConnectionStatusDetailModal)),
  { routeName: 'AccountConnectionStatusDetailModal', options: hideHeader },
);
