/*
 * Registers the AI settings screen under its name and path, and imports its code only when it is
 * needed.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const PreferencesAISettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./PreferencesAISettingsScreen').then((m) => m.PreferencesAISettingsScreen)),
  { routeName: 'PreferencesAISettings', path: 'assistant/settings', title: 'Settings' },
);
