import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const WidgetConfigurationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./WidgetConfigurationScreen').then((m) => m.WidgetConfigurationScreen)),
  {
    routeName: 'WidgetConfigurationScreen',
    title: 'Widget Settings',
    path: 'settings/widget-configuration/:widgetId/:widgetName',
    navBarStyle: 'white',
  },
);

export const DebugWidgetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugWidgetsScreen').then((m) => m.DebugWidgetsScreen)),
  { routeName: 'DebugWidgetsScreen', title: 'Preview Widgets', path: 'settings/debug-widgets' },
);
