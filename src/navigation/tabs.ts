import { TAB_ROUTES, TabRoute } from '@common/constants/navigation';
import type { IconName } from '@/components/kit/media/Icon';
import type { RouteName } from './namedRoutes';
import { getRouteForName } from './routeRegistry';

export const MAX_TAB_COUNT = 5;
export const BOTTOM_TABS_ID = 'BOTTOM_TABS';
export const FIRST_TAB_STACK_ID = 'FIRST_TAB_STACK';
/** The split view's detail stack. */
export const STACK_ID = 'SPLIT_VIEW_STACK';

interface TabInfo {
  title: string;
  icon: IconName;
  /** The tab's page in web links to the app. */
  path: string;
  badge?: { label: string; color: 'blue' };
}

export const TAB_INFO: Record<TabRoute, TabInfo> = {
  [TabRoute.Dashboard]: { title: 'Dashboard', icon: 'home', path: '/dashboard' },
  [TabRoute.Accounts]: { title: 'Accounts', icon: 'layers', path: '/accounts' },
  [TabRoute.Transactions]: { title: 'Transactions', icon: 'credit-card', path: '/transactions' },
  [TabRoute.CashFlow]: { title: 'Cash Flow', icon: 'bar-chart', path: '/cash-flow' },
  [TabRoute.Budget]: { title: 'Budget', icon: 'map', path: '/plan' },
  [TabRoute.Advice]: { title: 'Advice', icon: 'lightbulb', path: '/advice', badge: { label: 'Beta', color: 'blue' } },
  [TabRoute.Assistant]: { title: 'Assistant', icon: 'sparkles', path: '/assistant' },
  [TabRoute.Recurring]: { title: 'Recurring', icon: 'calendar', path: '/recurring' },
  [TabRoute.Goals]: { title: 'Goals', icon: 'target', path: '/goals' },
  [TabRoute.Investments]: { title: 'Investments', icon: 'trending-up', path: '/investments' },
};

/** The name of the route at the bottom of each tab's stack, which is also what its drawer item opens. */
export const TAB_ROUTE_TO_STACK_ROUTE = {
  [TabRoute.Dashboard]: 'Dashboard',
  [TabRoute.Accounts]: 'Accounts',
  [TabRoute.Transactions]: 'TransactionsScreen',
  [TabRoute.CashFlow]: 'CashFlow',
  [TabRoute.Budget]: 'Budget',
  [TabRoute.Advice]: 'AdviceScreen',
  [TabRoute.Assistant]: 'Assistant',
  [TabRoute.Recurring]: 'Recurring',
  [TabRoute.Goals]: 'GoalsScreen',
  [TabRoute.Investments]: 'Investments',
} as const satisfies Record<TabRoute, RouteName>;

/** These have an address of their own and no other place. */
const TAB_OF_FURTHER_ROUTE = new Map<string | undefined, TabRoute>([
  ['Reports', TabRoute.CashFlow],
  ['GoalsScreenV2', TabRoute.Goals],
] satisfies [RouteName, TabRoute][]);

/** The tab that a main screen belongs to. */
export const getTabOf = (routeName?: string) =>
  TAB_OF_FURTHER_ROUTE.get(routeName) ?? TAB_ROUTES.find((tab) => TAB_ROUTE_TO_STACK_ROUTE[tab] === routeName);

/** Whether the menu leads there. Of these screens, only the receipts can't be a tab. */
export const isDestination = (routeName: string) => routeName === 'MagicImports' || getTabOf(routeName) !== undefined;

/** Whether a path leads to the settings or to one of their screens. */
export const isOfSettings = (path = '') => /^\/?(settings(\/|$)|assistant\/settings$|demo-mode$)/.test(path);

interface Arrangement {
  tabs: TabRoute[];
  sideMenu: TabRoute[];
}

const DEFAULT_TABS = TAB_ROUTES.slice(0, MAX_TAB_COUNT);
/** The assistant has its own ways in, and a place here only for those who once gave it one. */
const OFFERED_TABS = TAB_ROUTES.filter((tab) => tab !== TabRoute.Assistant);

/** A stored list may come from another version of the app. */
const available = (tabs: readonly string[]) =>
  [...new Set(tabs)]
    .flatMap((stored) => TAB_ROUTES.find((tab) => tab === stored) ?? [])
    .filter((tab) => getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[tab]));

/**
 * What the tab bar and the drawer show: the dashboard first, then the person's order, then the rest. Advice belongs to
 * the rest unless its flag is off.
 */
export function getArrangement(
  preference?: Record<keyof Arrangement, readonly string[]> | null,
  { offersAdvice = true } = {},
): Arrangement {
  const tabs = available([TabRoute.Dashboard, ...(preference?.tabs ?? DEFAULT_TABS)]).slice(0, MAX_TAB_COUNT);
  const offered = OFFERED_TABS.filter((tab) => offersAdvice || tab !== TabRoute.Advice);
  const sideMenu = available([...(preference?.sideMenu ?? []), ...offered]).filter((tab) => !tabs.includes(tab));
  return { tabs, sideMenu };
}

export const getTabStackId = (tab: TabRoute, index: number) => (index === 0 ? FIRST_TAB_STACK_ID : tab);
