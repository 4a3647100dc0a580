import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

const backgroundColor = 'background.page';

export const SettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./hub/SettingsScreen').then((m) => m.SettingsScreen)),
  { routeName: 'Settings', title: 'Settings', backgroundColor, ipadModalSize: 'large' },
);

export const DisplayNavigationSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/DisplayNavigationSettingsScreen').then((m) => m.DisplayNavigationSettingsScreen)),
  { routeName: 'DisplayNavigationSettings', title: 'Display & Navigation', backgroundColor },
);

export const TabNavigationSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/TabNavigationSettingsScreen').then((m) => m.TabNavigationSettingsScreen)),
  {
    routeName: 'TabNavigationSettingsScreen',
    path: 'settings/navigation',
    title: 'Edit navigation',
    backgroundColor,
  },
);

export const ProfileSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./profile/ProfileSettingsScreen').then((m) => m.ProfileSettingsScreen)),
  { routeName: 'ProfileSettings', title: 'Profile', backgroundColor },
);

export const PrivacyModeSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./support/PrivacyModeSettingsScreen').then((m) => m.PrivacyModeSettingsScreen)),
  { routeName: 'PrivacyModeSettings', path: 'demo-mode', title: 'Demo Mode', backgroundColor },
);

export const HelpSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./support/HelpSettingsScreen').then((m) => m.HelpSettingsScreen)),
  { routeName: 'HelpSettings', title: 'Help & Support', backgroundColor },
);
