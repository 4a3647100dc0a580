import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const DebugStorybookScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugStorybookScreen').then((m) => m.DebugStorybookScreen)),
  { routeName: 'DebugStorybookScreen', title: 'Storybook', backgroundColor: 'background.page' },
);

export const DebugSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/DebugSettingsScreen').then((m) => m.DebugSettingsScreen)),
  { routeName: 'DebugSettings', title: 'Debug', backgroundColor: 'background.page' },
);

export const DebugDeepLinksScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugDeepLinksScreen').then((m) => m.DebugDeepLinksScreen)),
  { routeName: 'DebugDeepLinksScreen', title: 'Debug Deep Links', backgroundColor: 'background.page' },
);

export const DebugFeatureFlagsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./flags/DebugFeatureFlagsScreen').then((m) => m.DebugFeatureFlagsScreen)),
  { routeName: 'DebugFeatureFlagsScreen', title: 'Feature flags', backgroundColor: 'background.page' },
);

export const DebugFeatureFlagScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./flags/DebugFeatureFlagScreen').then((m) => m.DebugFeatureFlagScreen)),
  { routeName: 'DebugFeatureFlagScreen', backgroundColor: 'background.page', ipadModalSize: 'small' },
);
