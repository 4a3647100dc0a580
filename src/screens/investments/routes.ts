/*
 * Declares the routes of the investments area, pairing a screen with its name, title and bar
 * options. The screens are given as functions around a dynamic import, so importing a route from
 * here doesn't by itself load the module of its screen. Three routes share the bar options of
 * RULED, and the rest choose a white bar instead.
 */
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

/** For screens that begin with a white section, which would run into the bar. */
const RULED = { topBar: { noBorder: false } };

export const InvestmentsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./InvestmentsScreen').then((m) => m.InvestmentsScreen)),
  {
    routeName: 'Investments',
    path: 'investments',
    title: 'Investments',
    // A function, because the left button needs the component id and back button of the screen
    // being opened. RULED.topBar is spread inside topBar, not RULED beside it: a second topBar key
    // would replace the first one whole, and either the border or the button would be lost.
    options: ({ componentId, backButton }) => ({
      topBar: {
        ...RULED.topBar,
        leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })],
      },
    }),
  },
);

/**
 * Has no title here, unlike the routes for adding and filtering. RULED is passed as it is, so a
 * change to it shows on both detail screens and on Investments.
 */
export const HoldingAggregateDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/HoldingAggregateDetailScreen').then((m) => m.HoldingAggregateDetailScreen)),
  { routeName: 'HoldingAggregateDetailScreen', options: RULED },
);

export const HoldingDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/HoldingDetailScreen').then((m) => m.HoldingDetailScreen)),
  { routeName: 'HoldingDetailScreen', options: RULED },
);

/**
 * Shares its title with AddHoldingScreenRoute, so the heading stays the same across both screens.
 */
export const SelectSecurityScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/SelectSecurityScreen').then((m) => m.SelectSecurityScreen)),
  {
    routeName: 'SelectSecurityScreen',
    backgroundColor: 'background.primary',
    title: 'Add holding',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);

export const AddHoldingScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddHoldingScreen').then((m) => m.AddHoldingScreen)),
  { routeName: 'AddHoldingScreen', title: 'Add holding', navBarStyle: 'white' },
);

export const FilterInvestmentsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/FilterInvestmentsScreen').then((m) => m.FilterInvestmentsScreen)),
  { routeName: 'FilterInvestmentsScreen', title: 'Filters', navBarStyle: 'white' },
);

export const BenchmarkFilterScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/BenchmarkFilterScreen').then((m) => m.BenchmarkFilterScreen)),
  { routeName: 'BenchmarkFilterScreen', title: 'Market comparison', navBarStyle: 'white' },
);
