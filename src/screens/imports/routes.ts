/*
 * Declares the two import screens under the data settings: one to choose a file, one for a single
 * import by its `:id`. Each screen's module is imported dynamically, and `then` picks its named
 * export.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const ImportFileScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./ImportFileScreen').then((m) => m.ImportFileScreen)),
  { routeName: 'ImportFileScreen', path: 'settings/data/import', title: 'Import from a file' },
);

export const StatementImportScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./StatementImportScreen').then((m) => m.StatementImportScreen)),
  { routeName: 'StatementImportScreen', path: 'settings/data/imports/:id', title: 'Import' },
);
