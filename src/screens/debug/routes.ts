import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const DebugStorybookScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DebugStorybookScreen').then((m) => m.DebugStorybookScreen)),
  { routeName: 'DebugStorybookScreen', title: 'Storybook', backgroundColor: 'background.page' },
);
