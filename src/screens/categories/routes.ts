import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { transparentHeader } from '@/navigation/presets';

export const SelectCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectCategoryScreen').then((m) => m.SelectCategoryScreen)),
  { routeName: 'SelectCategory', navBarStyle: 'white', options: transparentHeader },
);

export const SelectBudgetCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectBudgetCategoryScreen').then((m) => m.SelectBudgetCategoryScreen)),
  { routeName: 'SelectBudgetCategoryScreen', navBarStyle: 'white' },
);
