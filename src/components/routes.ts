import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const TooltipModalRoute = createNavigationRoute(
  lazyScreen(() => import('./kit/TooltipModal').then((m) => m.TooltipModal)),
  { routeName: 'TooltipModal', options: { topBar: { visible: false } } },
);

export const ListSelectionScreen = createNavigationRoute(
  lazyScreen(() => import('./kit/ListSelection').then((m) => m.ListSelection)),
  { routeName: 'ListSelection', backgroundColor: 'background.secondary' },
);
