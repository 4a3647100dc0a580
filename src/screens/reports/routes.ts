/*
 * Declares the navigation routes of the reports, cash flow and sharing screens. Each one pairs a
 * screen with its name, title and bar options. The dynamic imports stand inside functions, which
 * leaves the loading of a screen's module to lazyScreen.
 */
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

/**
 * Passed as a function and not as a plain object, because the left button needs the componentId of
 * the screen instance it stands on.
 */
const getTopBar = ({ componentId, backButton }: { componentId: string; backButton?: boolean }) => ({
  topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })] },
});

/**
 * Three routes share the title "Filters", so only the routeName tells them apart.
 */
export const CashFlowDetailFiltersScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./cashFlowDetail/CashFlowDetailFiltersScreen').then((m) => m.CashFlowDetailFiltersScreen)),
  { routeName: 'CashFlowDetailFiltersScreen', title: 'Filters', navBarStyle: 'white' },
);

/**
 * The top bar is hidden and the modal comes up as a page sheet, an iOS presentation style that
 * leaves part of the screen behind it in view.
 */
export const ChartShareModalRoute = createNavigationRoute(
  lazyScreen(() => import('./sharing/ChartShareModal').then((m) => m.ChartShareModal)),
  {
    routeName: 'ChartShareModal',
    title: 'Share chart',
    options: { topBar: { visible: false }, modalPresentationStyle: 'pageSheet' },
  },
);

/**
 * This route and CashFlow are the ones with a path and with the shared top bar.
 */
export const ReportsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./ReportsScreen').then((m) => m.ReportsScreen)),
  { routeName: 'Reports', path: 'reports', title: 'Reports', options: getTopBar },
);

export const ReportsFiltersScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/ReportsFiltersScreen').then((m) => m.ReportsFiltersScreen)),
  { routeName: 'ReportsFiltersScreen', title: 'Filters', navBarStyle: 'white' },
);

export const CashFlowScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./cashFlow/CashFlowScreen').then((m) => m.CashFlowScreen)),
  { routeName: 'CashFlow', path: 'cash-flow', title: 'Cash Flow', options: getTopBar },
);

export const CashFlowFiltersScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./cashFlow/CashFlowFiltersScreen').then((m) => m.CashFlowFiltersScreen)),
  { routeName: 'CashFlowFiltersScreen', title: 'Filters', navBarStyle: 'white' },
);

export const ShareStatsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./shareStats/ShareStatsScreen').then((m) => m.ShareStatsScreen)),
  { routeName: 'ShareStatsScreen', title: 'Share stats' },
);
