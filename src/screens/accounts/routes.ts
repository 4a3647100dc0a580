import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const SelectAccountScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./select/SelectAccountScreen').then((m) => m.SelectAccountScreen)),
  { routeName: 'SelectAccountScreen', title: 'Select an account', navBarStyle: 'white' },
);

export const FilterAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/FilterAccountsScreen').then((m) => m.FilterAccountsScreen)),
  { routeName: 'FilterAccountsScreen', title: 'Filters', navBarStyle: 'white', backgroundColor: 'background.page' },
);

export const NetWorthBreakdownModalRoute = createNavigationRoute(
  lazyScreen(() => import('./netWorth/NetWorthBreakdownModal').then((m) => m.NetWorthBreakdownModal)),
  {
    routeName: 'NetWorthBreakdownModal',
    title: 'Net worth breakdown',
    backgroundColor: 'background.page',
    ipadModalSize: 'small',
  },
);

export const RefreshProgressModalRoute = createNavigationRoute(
  lazyScreen(() => import('./refresh/RefreshProgressModal').then((m) => m.RefreshProgressModal)),
  { routeName: 'RefreshProgressModal', backgroundColor: 'background.page' },
);
