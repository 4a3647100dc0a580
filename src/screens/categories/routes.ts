import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const SelectBudgetCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectBudgetCategoryScreen').then((m) => m.SelectBudgetCategoryScreen)),
  { routeName: 'SelectBudgetCategoryScreen', navBarStyle: 'white' },
);
