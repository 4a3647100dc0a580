/*
 * Registers the accounts screens with their names, titles and presentation. Each screen is given
 * as a loader function with a dynamic import, whose then picks the named export. A static import
 * would pull all the screens into every module that needs only a route's name, such as the refresh
 * toast. Code elsewhere navigates by routeName, which need not match the component's name.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton, hideHeader } from '@/navigation/presets';

/**
 * SelectAccountScreen leaves through goBack, both after a successful choice and without needing a
 * result passed back through the route.
 */
export const SelectAccountScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./select/SelectAccountScreen').then((m) => m.SelectAccountScreen)),
  {
    routeName: 'SelectAccountScreen',
    backgroundColor: 'background.primary',
    title: 'Select an account',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);

export const FilterAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/FilterAccountsScreen').then((m) => m.FilterAccountsScreen)),
  { routeName: 'FilterAccountsScreen', title: 'Filters', navBarStyle: 'white' },
);

export const AccountGroupOrderScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/AccountGroupOrderScreen').then((m) => m.AccountGroupOrderScreen)),
  { routeName: 'AccountGroupOrderScreen', ipadModalSize: 'small' },
);

export const NetWorthBreakdownModalRoute = createNavigationRoute(
  lazyScreen(() => import('./netWorth/NetWorthBreakdownModal').then((m) => m.NetWorthBreakdownModal)),
  { routeName: 'NetWorthBreakdownModal', title: 'Net worth breakdown', ipadModalSize: 'small' },
);

/**
 * No title is given because the modal draws its own NavBar, whose title changes on completion. The
 * toast reads routeName from here and passes onModalClose as a parameter.
 */
export const RefreshProgressModalRoute = createNavigationRoute(
  lazyScreen(() => import('./refresh/RefreshProgressModal').then((m) => m.RefreshProgressModal)),
  { routeName: 'RefreshProgressModal' },
);

export const AccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AccountsScreen').then((m) => m.AccountsScreen)),
  { routeName: 'Accounts', path: 'accounts', title: 'Accounts' },
);

/**
 * The name has to equal RouteName.EditAccount in routeNames.ts, through which the account menus
 * open this screen.
 */
export const EditAccountScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./edit/EditAccountScreen').then((m) => m.EditAccountScreen)),
  { routeName: 'EditAccount', title: 'Edit Account' },
);

export const CloseAccountModalRoute = createNavigationRoute(
  lazyScreen(() => import('./edit/CloseAccountModal').then((m) => m.CloseAccountModal)),
  { routeName: 'CloseAccountModal', backgroundColor: 'background.primary', options: hideHeader },
);

export const ManualAccountTypeListRoute = createNavigationRoute(
  lazyScreen(() => import('./manual/ManualAccountTypeList').then((m) => m.ManualAccountTypeList)),
  { routeName: 'ManualAccountTypeList', title: 'Add manual account' },
);

export const ManualAccountCreationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./manual/ManualAccountCreationScreen').then((m) => m.ManualAccountCreationScreen)),
  { routeName: 'ManualAccountCreationScreen' },
);

/**
 * The name here is 'NetWorthMilestone', without the Screen suffix of the component. The path
 * carries the activity's id as the parameter activityId.
 */
export const NetWorthMilestoneScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./milestone/NetWorthMilestoneScreen').then((m) => m.NetWorthMilestoneScreen)),
  {
    routeName: 'NetWorthMilestone',
    title: 'Net worth milestone',
    path: 'milestones/:activityId',
    navBarStyle: 'secondary',
    backgroundColor: 'background.secondary',
    ipadModalSize: 'large',
    options: hideHeader,
  },
);

/**
 * Extends the path of the accounts list by one segment: 'accounts/42' would open the detail with
 * accountId '42', while 'accounts' alone belongs to AccountsScreenRoute.
 */
export const AccountDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/AccountDetailScreen').then((m) => m.AccountDetailScreen)),
  { routeName: 'AccountDetail', path: 'accounts/:accountId' },
);
