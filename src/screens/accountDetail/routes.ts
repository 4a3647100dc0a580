/*
 * Defines the route to an account's details. The screen comes through a dynamic import, so this
 * module doesn't import it statically.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const AccountDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AccountDetailScreen').then((m) => m.AccountDetailScreen)),
  { routeName: 'AccountDetail', backgroundColor: 'background.page' },
);
