import { screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { getTheme } from '@/state/selectors';
import { getStore } from '@/state/storeRef';
import { renderNavigation, settle } from '@test/renderNavigation';
import type { AppOptions } from '@test/renderWithApp';
import { createNavigationRoute, registerRoute } from '../createNavigationRoute';
import { layer } from '../layer/commands';
import { getFrontId } from '../layer/events';
import { getItem } from '../layer/items';
import { addLayoutProcessors } from '../layoutProcessors';
import { navigationV2Middleware } from '../navigationV2Middleware';
import { dropWaitingRequests } from '../waitingRequests';
import { setShown } from './shownRoot';
import { updateNavigationRoot } from './updateNavigationRoot';

/** Empty screens under the names and paths of real ones. */
const PATHS = {
  Dashboard: 'dashboard',
  Accounts: 'accounts',
  TransactionsScreen: 'transactions',
  Budget: 'budget',
  GoalsScreen: 'goals/:activeTab?',
  Investments: 'investments',
  AccountDetail: 'accounts/:id',
  AddAccount: 'accounts/add',
  Login: 'login',
  ResetPassword: 'password/reset/:token',
  WelcomeScreen: undefined,
  LocalAuthRoute: undefined,
  SessionEnded: undefined,
  OfflineScreen: undefined,
  AppleCardLoadingScreen: undefined,
  CustomizeDashboardScreen: undefined,
};

for (const [routeName, path] of Object.entries(PATHS)) {
  registerRoute(createNavigationRoute(() => <Text>{`Body of ${routeName}`}</Text>, { routeName, path }));
}
addLayoutProcessors();

export const showFirstRoot = () => settle(() => updateNavigationRoot(getTheme(getStore().getState())));

/** The real layer, root builder and middleware, with a signed-in user unless the state says otherwise. */
export async function startApp(options?: AppOptions, { showsRoot = true } = {}) {
  setShown(undefined);
  dropWaitingRequests();
  const app = await renderNavigation({ ...options, middlewares: [navigationV2Middleware] });
  await settle(() => layer.setRoot({ component: { name: 'MissingScreen' } }));
  if (showsRoot) await showFirstRoot();
  return app;
}

export const isMounted = (routeName: string) =>
  screen.queryByText(`Body of ${routeName}`, { includeHiddenElements: true }) !== null;

export function expectFront(name: string, passProps: object = {}) {
  expect(getItem(getFrontId() ?? '')).toMatchObject({ name, passProps });
}
