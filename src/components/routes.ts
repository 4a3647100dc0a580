/*
 * Declares navigation routes, pairing a lazily loaded screen with its route name and presentation
 * options. The screens are given as import functions, so code that refers to a route does not load
 * the screen's module with it; `then` picks the named export from the module.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const TooltipModalRoute = createNavigationRoute(
  lazyScreen(() => import('@/components/kit/overlays/TooltipModal').then((m) => m.TooltipModal)),
  {
    routeName: 'TooltipModal',
    title: 'More information',
    backgroundColor: 'background.primary',
    options: { topBar: { visible: false } },
  },
);

/**
 * Sets neither a title nor top bar options, unlike the other routes here.
 */
export const ListSelectionScreen = createNavigationRoute(
  lazyScreen(() => import('@/components/kit/lists/ListSelection').then((m) => m.ListSelection)),
  { routeName: 'ListSelection', backgroundColor: 'background.secondary' },
);

export const ChartTooltipScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./charts/tooltip/ChartTooltipScreen').then((m) => m.ChartTooltipScreen)),
  { routeName: 'ChartTooltipScreen', title: 'Chart details', options: { topBar: { visible: false } } },
);

/**
 * The diagram takes the full screen in portrait, with both the top bar and the status bar hidden.
 */
export const SankeyChartModal = createNavigationRoute(
  lazyScreen(() => import('./charts/sankey/SankeyChartScreen').then((m) => m.SankeyChartScreen)),
  {
    routeName: 'SankeyChartModal',
    title: 'Cash flow diagram',
    options: {
      topBar: { visible: false },
      modalPresentationStyle: 'fullScreen',
      statusBar: { visible: false, drawBehind: true },
      layout: { orientation: ['portrait'] },
    },
  },
);
