/*
 * Declares the routes of the category screens: choosing, listing, details, reordering, editing and
 * deleting. Each route pairs a screen with the name it is opened by and with its look in the
 * navigation. The screens are imported inside functions, so their modules load on demand rather
 * than together with this list. Three of the routes also have a path.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton, hideHeader } from '@/navigation/presets';

/**
 * The import gives a whole module, so the named export has to be picked from it. The routes below
 * do the same.
 */
export const SelectBudgetCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectBudgetCategoryScreen').then((m) => m.SelectBudgetCategoryScreen)),
  { routeName: 'SelectBudgetCategoryScreen', navBarStyle: 'white' },
);

/** In the bar alone: the browser's title and history name the screen below instead. */
const titleUntilKnown = { topBar: { title: { text: 'Loading...' } } };

export const CategoriesTourScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/CategoriesTourScreen').then((m) => m.CategoriesTourScreen)),
  {
    routeName: 'CategoriesTourScreen',
    backgroundColor: 'background.primary',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);

export const CategoriesListScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/CategoriesListScreen').then((m) => m.CategoriesListScreen)),
  { routeName: 'CategoriesListScreen', path: 'settings/categories', title: 'Categories' },
);

/**
 * The path must name a category, while the start date may be left out. The placeholder title
 * stands in the bar because the name depends on which category is opened.
 */
export const CategoryDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/CategoryDetailContainer').then((m) => m.CategoryDetailContainer)),
  { routeName: 'CategoryDetailContainer', path: 'categories/:categoryId/:startDate?', options: titleUntilKnown },
);

export const CategoryGroupDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/CategoryGroupDetailContainer').then((m) => m.CategoryGroupDetailContainer)),
  {
    routeName: 'CategoryGroupDetailContainer',
    path: 'category-groups/:categoryGroupId/:startDate?',
    options: titleUntilKnown,
  },
);

/**
 * Has no path; the screen needs the type of the groups to reorder as a prop.
 */
export const CategoryGroupOrderScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/CategoryGroupOrderScreen').then((m) => m.CategoryGroupOrderScreen)),
  { routeName: 'CategoryGroupOrderScreen' },
);

/**
 * CategoryChooser opens this by its name, passing starting values and a callback for the result,
 * so a changed routeName has to be changed there too.
 */
export const AddEditCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/AddEditCategoryScreen').then((m) => m.AddEditCategoryScreen)),
  { routeName: 'AddEditCategoryScreen' },
);

export const AddEditCategoryGroupScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/AddEditCategoryGroupScreen').then((m) => m.AddEditCategoryGroupScreen)),
  { routeName: 'AddEditCategoryGroupScreen' },
);

/**
 * Shown as a small modal on an iPad and without a header, just like the deletion of a group below.
 */
export const CategoryDeleteModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/CategoryDeleteModalScreen').then((m) => m.CategoryDeleteModalScreen)),
  { routeName: 'CategoryDeleteModalScreen', options: hideHeader, ipadModalSize: 'small' },
);

export const CategoryGroupDeleteModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/CategoryGroupDeleteModalScreen').then((m) => m.CategoryGroupDeleteModalScreen)),
  { routeName: 'CategoryGroupDeleteModalScreen', options: hideHeader, ipadModalSize: 'small' },
);
