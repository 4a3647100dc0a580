import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const WidgetConfigurationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./WidgetConfigurationScreen').then((m) => m.WidgetConfigurationScreen)),
  {
    routeName: 'WidgetConfigurationScreen',
    title: 'Widget Settings',
    path: 'settings/widget-configuration/:widgetId/:widgetName',
    navBarStyle: 'white',
    // A sheet, so that saving leads back to where one was, and not to the list of the settings.
    ipadModalSize: 'small',
  },
);

export const DebugWidgetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugWidgetsScreen').then((m) => m.DebugWidgetsScreen)),
  { routeName: 'DebugWidgetsScreen', title: 'Preview Widgets', path: 'settings/debug-widgets' },
);
