/*
 * Declares the routes of the settings screens. Each one pairs a lazily imported screen with a
 * route name and a title, and some add a path. The imports are dynamic, so a screen can import
 * routes from here, as the email form does, without a static import cycle between the two.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

/**
 * A dynamic import resolves to the whole module, so the named export is picked out of it; renaming
 * a screen means changing it here too. This is the only route here that sets an iPad modal size.
 */
export const SettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./hub/SettingsScreen').then((m) => m.SettingsScreen)),
  { routeName: 'Settings', path: 'settings', title: 'Settings', ipadModalSize: 'large' },
);

export const DisplayNavigationSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/DisplayNavigationSettingsScreen').then((m) => m.DisplayNavigationSettingsScreen)),
  { routeName: 'DisplayNavigationSettings', title: 'Display & Navigation' },
);

/**
 * The route name ends in "Screen", unlike the others here. It is a string that other code may
 * refer to, so making it uniform is more than a local change.
 */
export const TabNavigationSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/TabNavigationSettingsScreen').then((m) => m.TabNavigationSettingsScreen)),
  { routeName: 'TabNavigationSettingsScreen', path: 'settings/navigation', title: 'Edit navigation' },
);

export const CustomizeIconSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./display/CustomizeIconSettingsScreen').then((m) => m.CustomizeIconSettingsScreen)),
  { routeName: 'CustomizeIconSettings', title: 'Customize app icon' },
);

/**
 * Needs no parameters: the screen loads the signed-in member by itself.
 */
export const ProfileSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./profile/ProfileSettingsScreen').then((m) => m.ProfileSettingsScreen)),
  { routeName: 'ProfileSettings', title: 'Profile' },
);

/**
 * Called privacy mode in the code and Demo Mode on the screen. Its path stands alone, while the
 * other paths here are "settings" or begin with it.
 */
export const PrivacyModeSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./support/PrivacyModeSettingsScreen').then((m) => m.PrivacyModeSettingsScreen)),
  { routeName: 'PrivacyModeSettings', path: 'demo-mode', title: 'Demo Mode' },
);

export const HelpSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./support/HelpSettingsScreen').then((m) => m.HelpSettingsScreen)),
  { routeName: 'HelpSettings', title: 'Help & Support' },
);

/**
 * The email verification screen pushes this route once it is done.
 */
export const SecuritySettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/SecuritySettingsScreen').then((m) => m.SecuritySettingsScreen)),
  { routeName: 'SecuritySettings', title: 'Security' },
);

/**
 * Whoever opens this has to pass externalAuthProviderNames, which the screen goes by until its own
 * query has answered.
 */
export const ChangeEmailFormScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangeEmailFormScreen').then((m) => m.ChangeEmailFormScreen)),
  { routeName: 'ChangeEmailForm', title: 'Change email' },
);

/**
 * Needs newEmail, which the email form hands over. The address is sent to the server again with
 * the code, so the screen can't do its work without it.
 */
export const ChangeEmailVerificationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangeEmailVerificationScreen').then((m) => m.ChangeEmailVerificationScreen)),
  { routeName: 'ChangeEmailVerification', title: 'Verify email' },
);

export const ChangePasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/ChangePasswordScreen').then((m) => m.ChangePasswordScreen)),
  { routeName: 'ChangePassword', title: 'Change Password' },
);

export const MultiFactorAuthenticationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./security/MultiFactorAuthenticationScreen').then((m) => m.MultiFactorAuthenticationScreen)),
  { routeName: 'MultiFactorAuthentication', title: 'Multi-Factor Authentication' },
);

export const PreferencesSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./preferences/PreferencesSettingsScreen').then((m) => m.PreferencesSettingsScreen)),
  { routeName: 'PreferencesSettings', path: 'settings/preferences', title: 'Preferences' },
);

export const DataSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DataSettingsScreen').then((m) => m.DataSettingsScreen)),
  { routeName: 'DataSettings', path: 'settings/data', title: 'Data' },
);

/**
 * The route name says "SnapshotHistory" and the component "SyncedSnapshots", so a search for one
 * doesn't find the other.
 */
export const DeleteSyncedSnapshotsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DeleteSyncedSnapshotsScreen').then((m) => m.DeleteSyncedSnapshotsScreen)),
  { routeName: 'DeleteSnapshotHistory', title: 'Delete account snapshots' },
);

/**
 * Here too the route name and the component differ: "TransactionHistory" against
 * "SyncedTransactions".
 */
export const DeleteSyncedTransactionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./data/DeleteSyncedTransactionsScreen').then((m) => m.DeleteSyncedTransactionsScreen)),
  { routeName: 'DeleteTransactionHistory', title: 'Delete transaction history' },
);
