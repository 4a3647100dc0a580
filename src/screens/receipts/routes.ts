/*
 * Declares the screens of the receipts area as routes, each with its name and the look of its
 * header. Every screen sits behind a dynamic import in a function, so loading these declarations
 * doesn't load the screens; a module is fetched when lazyScreen calls its function. The list and
 * the settings also have a path, the other routes are declared with a name alone.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader, transparentHeader } from '@/navigation/presets';

/**
 * A dynamic import yields the whole module, so then picks the named export out of it. The route
 * name is also what the share handler navigates to, so the two have to change together.
 */
export const MagicImportsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/MagicImportsScreen').then((m) => m.MagicImportsScreen)),
  { routeName: 'MagicImports', path: 'scanned-receipts', title: 'Receipt Scanning' },
);

/**
 * The background and the bar share one colour. The presentation style comes after the spread of
 * hideHeader, so it holds even if the preset sets one as well.
 */
export const MagicImportCameraScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./camera/MagicImportCameraScreen').then((m) => m.MagicImportCameraScreen)),
  {
    routeName: 'MagicImportCamera',
    title: 'Receipt camera',
    backgroundColor: 'trueBlack',
    navBarStyle: 'trueBlack',
    options: { ...hideHeader, modalPresentationStyle: 'fullScreen' },
  },
);

export const MagicImportBulkUploadScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./upload/MagicImportBulkUploadScreen').then((m) => m.MagicImportBulkUploadScreen)),
  { routeName: 'MagicImportBulkUpload', title: 'Upload receipts' },
);

export const MagicImportDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/MagicImportDetailScreen').then((m) => m.MagicImportDetailScreen)),
  { routeName: 'MagicImportDetail', title: 'Receipt Details' },
);

/**
 * Has no title, and neither do the two choosers below that take transparentHeader.
 */
export const MagicImportEditLineItemScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/MagicImportEditLineItemScreen').then((m) => m.MagicImportEditLineItemScreen)),
  { routeName: 'MagicImportEditLineItem' },
);

export const MagicImportSelectCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./choosers/MagicImportSelectCategoryScreen').then((m) => m.MagicImportSelectCategoryScreen)),
  { routeName: 'MagicImportSelectCategory', navBarStyle: 'white', options: transparentHeader },
);

export const MagicImportSelectMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./choosers/MagicImportSelectMerchantScreen').then((m) => m.MagicImportSelectMerchantScreen)),
  { routeName: 'MagicImportSelectMerchant', navBarStyle: 'white', options: transparentHeader },
);

export const FindMatchScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./choosers/FindMatchScreen').then((m) => m.FindMatchScreen)),
  { routeName: 'FindMatch', title: 'Find match', navBarStyle: 'white' },
);

/**
 * Its path lies under settings, apart from the path of the list, though both end in the same word.
 */
export const MagicImportSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/MagicImportSettingsScreen').then((m) => m.MagicImportSettingsScreen)),
  { routeName: 'MagicImportSettings', path: 'settings/scanned-receipts', title: 'Receipt Settings' },
);
