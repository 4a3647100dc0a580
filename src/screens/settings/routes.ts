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

export const CustomizeIconSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/CustomizeIconSettingsScreen').then((m) => m.CustomizeIconSettingsScreen)),
  { routeName: 'CustomizeIconSettings', title: 'Customize app icon', backgroundColor },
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

export const SecuritySettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/SecuritySettingsScreen').then((m) => m.SecuritySettingsScreen)),
  { routeName: 'SecuritySettings', title: 'Security', backgroundColor },
);

export const ChangeEmailFormScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangeEmailFormScreen').then((m) => m.ChangeEmailFormScreen)),
  { routeName: 'ChangeEmailForm', title: 'Change email', backgroundColor },
);

export const ChangeEmailVerificationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangeEmailVerificationScreen').then((m) => m.ChangeEmailVerificationScreen)),
  { routeName: 'ChangeEmailVerification', title: 'Verify email', backgroundColor },
);

export const ChangePasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangePasswordScreen').then((m) => m.ChangePasswordScreen)),
  { routeName: 'ChangePassword', title: 'Change Password', backgroundColor },
);

export const MultiFactorAuthenticationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/MultiFactorAuthenticationScreen').then((m) => m.MultiFactorAuthenticationScreen)),
  { routeName: 'MultiFactorAuthentication', title: 'Multi-Factor Authentication', backgroundColor },
);

export const PreferencesSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./preferences/PreferencesSettingsScreen').then((m) => m.PreferencesSettingsScreen)),
  { routeName: 'PreferencesSettings', path: 'settings/preferences', title: 'Preferences', backgroundColor },
);

export const DataSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DataSettingsScreen').then((m) => m.DataSettingsScreen)),
  { routeName: 'DataSettings', path: 'settings/data', title: 'Data', backgroundColor },
);

export const DeleteSyncedSnapshotsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DeleteSyncedSnapshotsScreen').then((m) => m.DeleteSyncedSnapshotsScreen)),
  { routeName: 'DeleteSnapshotHistory', title: 'Delete account snapshots', backgroundColor },
);

export const DeleteSyncedTransactionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DeleteSyncedTransactionsScreen').then((m) => m.DeleteSyncedTransactionsScreen)),
  { routeName: 'DeleteTransactionHistory', title: 'Delete transaction history', backgroundColor },
);
