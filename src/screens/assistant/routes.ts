/*
 * Declares the chat and the list of its threads as routes, each behind a dynamic import that picks
 * the named component out of the loaded module. Only the chat has a path; it also hides the header
 * and covers the full screen.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const AssistantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./AssistantScreen').then((m) => m.AssistantScreen)),
  {
    routeName: 'Assistant',
    path: 'assistant',
    title: 'AI Assistant',
    options: { ...hideHeader, modalPresentationStyle: 'fullScreen', blurOnUnmount: true },
  },
);

export const SelectThreadScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./history/SelectThreadScreen').then((m) => m.SelectThreadScreen)),
  { routeName: 'SelectThreadScreen', title: 'History', ipadModalSize: 'small' },
);
