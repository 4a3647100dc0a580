/*
 * Declares the navigation routes of the business screens. Each screen is loaded through a dynamic
 * import, which keeps its code out of the initial load where the bundler splits it.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

/**
 * The then picks the named export out of the loaded module, so renaming a screen means changing it
 * here as well. Of these routes, this one alone has a path.
 */
export const BusinessesSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./BusinessesSettingsScreen').then((m) => m.BusinessesSettingsScreen)),
  { routeName: 'BusinessesSettings', path: 'settings/businesses', title: 'Businesses', navBarStyle: 'white' },
);

export const BusinessEntityFormScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./form/BusinessEntityFormScreen').then((m) => m.BusinessEntityFormScreen)),
  { routeName: 'BusinessEntityForm', navBarStyle: 'white' },
);

export const BulkEditAccountBusinessEntityModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./accounts/BulkEditAccountBusinessEntityModal').then((m) => m.BulkEditAccountBusinessEntityModal),
  ),
  { routeName: 'BulkEditAccountBusinessEntityModal', title: 'Bulk edit businesses for accounts' },
);

/**
 * The preset in options takes the back button away from this flow.
 */
export const BusinessEntitySetupFlowRoute = createNavigationRoute(
  lazyScreen(() => import('./BusinessEntitySetupFlow').then((m) => m.BusinessEntitySetupFlow)),
  {
    routeName: 'BusinessEntitySetupFlow',
    title: 'Set up business tracking',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);
