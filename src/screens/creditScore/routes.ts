/*
 * Declares the modal's route, with its path and its look, and loads the screen through a dynamic
 * import; `then` picks out the named export, as that module has no default one.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const CreditScoreDashboardEnableModalRoute = createNavigationRoute(
  lazyScreen(() => import('./CreditScoreDashboardEnableModal').then((m) => m.CreditScoreDashboardEnableModal)),
  {
    routeName: 'CreditScoreDashboardEnableModal',
    path: 'recurring/map-liabilities',
    title: 'Credit score',
    backgroundColor: 'background.primary',
    options: hideHeader,
    ipadModalSize: 'small',
  },
);
