/*
 * Declares the routes of the notification screens, each with its navigation options. The screens
 * come in through dynamic imports, which also keeps the modules apart:
 * CustomizeNotificationsScreen imports a route from here, and a static import back to it would
 * close a cycle. Each import picks a named export, so renaming a screen means changing its line
 * here too.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const NotificationsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./centre/NotificationsScreen').then((m) => m.NotificationsScreen)),
  {
    routeName: 'Notifications',
    title: 'Notifications',
    path: 'notifications',
    navBarStyle: 'white',
    ipadModalSize: 'medium',
  },
);

export const NotificationSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./preferences/NotificationSettingsScreen').then((m) => m.NotificationSettingsScreen)),
  { routeName: 'NotificationSettings', title: 'Notifications', path: 'settings/notifications' },
);

/**
 * Its screen needs the id of a notification type as a prop, so whoever opens this route has to
 * pass one.
 */
export const NotificationTypeSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./preferences/NotificationTypeSettingsScreen').then((m) => m.NotificationTypeSettingsScreen),
  ),
  { routeName: 'NotificationTypeSettings', title: 'Notification Settings' },
);

export const CustomizeNotificationsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setUp/CustomizeNotificationsScreen').then((m) => m.CustomizeNotificationsScreen)),
  { routeName: 'CustomizeNotificationsScreen', backgroundColor: 'background.primary', navBarStyle: 'white' },
);

/**
 * The set-up's second step, pushed by the button of the customize screen.
 */
export const EnableNotificationsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setUp/EnableNotificationsScreen').then((m) => m.EnableNotificationsScreen)),
  { routeName: 'EnableNotificationsScreen', backgroundColor: 'background.primary', navBarStyle: 'white' },
);
