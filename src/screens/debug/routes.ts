/*
 * Declares the routes of the debug screens, each pairing a lazily imported component with its
 * navigation options. The screens import this module to navigate to one another, so importing them
 * here at the top would create a cycle; the dynamic imports put that off until a screen is loaded.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const DebugStorybookScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugStorybookScreen').then((m) => m.DebugStorybookScreen)),
  { routeName: 'DebugStorybookScreen', title: 'Storybook' },
);

export const DebugSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/DebugSettingsScreen').then((m) => m.DebugSettingsScreen)),
  { routeName: 'DebugSettings', title: 'Debug' },
);

export const DebugDeepLinksScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugDeepLinksScreen').then((m) => m.DebugDeepLinksScreen)),
  { routeName: 'DebugDeepLinksScreen', title: 'Debug Deep Links' },
);

export const DebugFeatureFlagsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./flags/DebugFeatureFlagsScreen').then((m) => m.DebugFeatureFlagsScreen)),
  { routeName: 'DebugFeatureFlagsScreen', title: 'Feature flags' },
);

/**
 * It has no fixed title, and the flag list opens it as a modal with the flag's name as parameter.
 */
export const DebugFeatureFlagScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./flags/DebugFeatureFlagScreen').then((m) => m.DebugFeatureFlagScreen)),
  { routeName: 'DebugFeatureFlagScreen', ipadModalSize: 'small' },
);
