/*
 * Defines the route of the recap flow, a modal without a header whose screen is imported on
 * demand.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const RecapFlowModalRoute = createNavigationRoute(
  lazyScreen(() => import('./flow/RecapFlowModal').then((m) => m.RecapFlowModal)),
  { routeName: 'RecapFlowModal', options: hideHeader, ipadModalSize: 'large' },
);
