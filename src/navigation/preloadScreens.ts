import { delay, once } from 'es-toolkit';
import { TAB_ROUTES, TabRoute } from '@common/constants/navigation';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { onLayerEvent } from './layer/events';
import type { RouteName } from './namedRoutes';
import { getShownRoot } from './roots/shownRoot';
import { getRouteForName } from './routeRegistry';
import { TAB_ROUTE_TO_STACK_ROUTE } from './tabs';

/** What people most often open from a screen, beside the main screens. */
const ONE_TAP_AWAY: { [Name in RouteName]?: readonly RouteName[] } = {
  WelcomeScreen: ['Login', 'SignupEmail'],
  Login: ['Dashboard'],
  Dashboard: ['TransactionDetailScreen', 'Notifications', 'Settings', 'ReviewScreen', 'MagicImports'],
  TransactionsScreen: ['TransactionDetailScreen', 'FilterTransactionsScreen', 'AddTransactionScreen'],
  Accounts: [
    'AccountDetail',
    'LinkInstitutionSelectScreen',
    'BulkEditAccountOwnershipModal',
    'BulkEditAccountBusinessEntityModal',
  ],
  AccountDetail: ['TransactionDetailScreen', 'EditAccount'],
  Investments: ['HoldingAggregateDetailScreen'],
  Recurring: ['RecurringDateModal', 'FilterRecurringScreen', 'RecurringReview'],
  CashFlow: ['ReportsFiltersScreen', 'ChartTooltipScreen', 'ChartShareModal'],
  Budget: ['BudgetAmountInputModal', 'CategoryDetailContainer', 'MoveMoney', 'EditGoalBudget'],
  GoalsScreen: ['GoalDetailsScreen', 'GoalAllocation', 'SavingsCalculatorModal'],
  MagicImports: ['MagicImportDetail', 'MagicImportCamera', 'MagicImportBulkUpload'],
  Settings: ['ProfileSettings', 'DisplayNavigationSettings'],
  CategoriesListScreen: ['AddEditCategoryScreen', 'CategoryDeleteModalScreen', 'AddEditCategoryGroupScreen'],
};

const HEAD_START_MS = 2000;

/** Whoever goes on sooner than that needs the next screen's own code first. */
const SIGNED_OUT_PAUSE_MS = 1000;

const whenIdle = () =>
  typeof requestIdleCallback === 'function' ? new Promise((resolve) => requestIdleCallback(resolve)) : delay(100);

const whenDashboardIsReady = () =>
  new Promise<void>((resolve) => {
    events.addListener(ALL_WIDGETS_READY, function finish() {
      events.removeListener(ALL_WIDGETS_READY, finish);
      resolve();
    });
  });

/** Ends when the first screen stands with its data, or has had its time. */
export const giveHeadStart = once(() => Promise.race([whenDashboardIsReady(), delay(HEAD_START_MS)]));

/** Fetches the dashboard while start-up still waits for other things. After a failure, the screen tries again. */
export function preloadDashboard() {
  const route = getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[TabRoute.Dashboard]);
  route?.preload?.().catch(() => undefined);
}

/** One by one, while nothing else is going on. */
async function preload(names: readonly RouteName[]) {
  for (const name of names) {
    await whenIdle();
    try {
      await getRouteForName(name)?.preload?.();
    } catch {
      // Most likely the connection: the rest load when they are opened, and say so if they can't.
      return;
    }
  }
}

/** The tabs, or whatever the split view's column lists. */
function getDestinations() {
  const root = getShownRoot();
  return root?.userId === undefined ? [] : (root.tabs ?? TAB_ROUTES).map((tab) => TAB_ROUTE_TO_STACK_ROUTE[tab]);
}

let nameInFront = '';

async function preloadNext(name: string) {
  nameInFront = name;
  const next = ONE_TAP_AWAY[name as RouteName] ?? [];
  const destinations = getDestinations();
  if (destinations.length > 0) {
    await giveHeadStart();
    await preload([...next, ...destinations]);
    return;
  }
  for (const route of next) {
    if (nameInFront !== name) return;
    await preload([route]);
    await delay(SIGNED_OUT_PAUSE_MS);
  }
}

/** Has the code of the screens that are one tap away from the one in front fetched ahead. */
export function preloadNextScreens() {
  onLayerEvent('didAppear', ({ componentName }) => void preloadNext(componentName));
}
